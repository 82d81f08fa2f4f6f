import { numberOf } from '../../platform/base/configuration/settings';
import { browserStorage } from '../../platform/base/storage/browser-storage';

const key = 'affiliateData';
const hourMs = 3_600_000;

/** Code of the partner who has sent the visitor. It counts for some hours only. */
export function readAffiliateCode(): string | undefined {
  const hours = numberOf('affiliateTtlHours');
  const { id, date } = readRecord();
  if (typeof id === 'string' && Number(date) + hours * hourMs > Date.now()) return id;
  forgetAffiliateCode();
  return undefined;
}

export function forgetAffiliateCode(): void {
  browserStorage.removeItem(key);
}

function readRecord(): { id?: unknown; date?: unknown } {
  try {
    return (JSON.parse(browserStorage.getItem(key) ?? '{}') as object | null) ?? {};
  } catch {
    // The text under this key is not from us, so it counts as nothing stored.
    return {};
  }
}
