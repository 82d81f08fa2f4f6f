/*
 * Checks how the helper tells a decided odd from one that is only suspended, with odds built by
 * `LiveOdds` as in the running feed.
 */
import { LiveHelperService } from './live-helper.service';
import type { LiveOddValues } from './live-message';
import { LiveOdds } from './live-odds';

// Closed odds are negative.
it.each<{ name: string; odds?: LiveOddValues; returns: boolean }>([
  { name: 'that is still open', odds: { 1: { NULL: 1.5 }, 2: { NULL: 3 } }, returns: true },
  { name: 'that is decided', odds: { 1: { NULL: -1.5 }, 2: { NULL: 3 } }, returns: false },
  { name: 'closed with all others', odds: { 1: { NULL: -1.5 }, 2: { NULL: -3 } }, returns: true },
  { name: 'that the feed has not told', returns: true },
])('knows whether an odd of a stopped match comes back: one $name', ({ odds, returns }) => {
  // Without odds the map stays undefined, and the helper then treats it as empty.
  const betMap = odds && new LiveOdds(odds).view;
  // Odd 1 at -1.5 is decided only while odd 2 is open at 3.
  expect(new LiveHelperService().returnsAfterStop(1, 'NULL', betMap)).toBe(returns);
});
