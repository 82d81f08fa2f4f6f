import type { Page } from '@playwright/test';
import { emptySlip } from '../app/platform/ticket/slip-picks.ts';
import { tap, tipOf } from '../app/platform/ticket/slip.fixture.ts';
import { toStoredSlip } from '../app/platform/ticket/stored-slip.ts';
import { offerMatches } from './bettor.ts';
import type { Sandbox } from './client.ts';

/** Stores a slip with home wins of new matches in the browser, as an earlier visit would. */
export async function keepSlip(page: Page, sandbox: Sandbox, odds: number[]): Promise<number[]> {
  const codes = await offerMatches(sandbox, ...odds);
  const slip = codes.reduce(
    (before, code, place) => tap(before, code, { ...tipOf(1, odds[place]), name: '1' }),
    emptySlip(20),
  );
  await page.addInitScript(
    (stored) => {
      localStorage['platform.slip'] ??= stored;
    },
    JSON.stringify(toStoredSlip(slip)),
  );
  return codes;
}
