import { UrlHelperService } from '../../platform/base/page/url-helper.service';
import { browserStorage } from '../../platform/base/storage/browser-storage';

/**
 * Stores which affiliate sent the visitor, for a later registration, and removes the
 * parameter from the address.
 */
export function captureAffiliate(urlHelperService: UrlHelperService): void {
  const id = new URLSearchParams(location.search).get('affiliate');
  if (!id) return;
  const address = urlHelperService.removeURLParameter(location.href, 'affiliate');
  history.pushState('object', document.title, address);
  const record = { id, date: Date.now(), refferer: document.referrer };
  browserStorage.setItem('affiliateData', JSON.stringify(record));
}
