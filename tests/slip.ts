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

/** The numbers of the picks of which name and "x" cannot be in view together, because something lies over them. */
export function hiddenPicks(page: Page): Promise<number[]> {
  return page.locator('tq-ticket-match').evaluateAll((picks) => {
    const isSeen = (part: Element) => {
      const { left, top, width, height } = part.getBoundingClientRect();
      return part.contains(document.elementFromPoint(left + width / 2, top + height / 2));
    };
    return picks.flatMap((pick, place) => {
      const parts = [...pick.querySelectorAll('.ticket-teams, .icon-btn')];
      const showsBoth = parts.some((part) => {
        part.scrollIntoView({ block: 'center', behavior: 'instant' });
        return parts.every(isSeen);
      });
      return showsBoth ? [] : [place + 1];
    });
  });
}
