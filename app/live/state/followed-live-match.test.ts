import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import type { LiveMatchRecord } from '../../platform/live/live-message';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import { OdFeedService } from '../../platform/live/od-feed.service';
import { FavoriteService } from '../../platform/offer/favorite.service';
import { TicketService } from '../../platform/ticket/ticket.service';
import { VibrationService } from '../../shared/vibration/vibration.service';
import { FollowedLiveMatch } from './followed-live-match';

const code = 7;
const homeWin = 1;

/** A running match with one odd, on its way through the feed to the player's finger. */
function follow({
  odd = 1.85,
  liveStatus = 'RUNNING',
  bettingAllowed = true,
  isFeedOff = false,
  isPicked = false,
}) {
  const asked: string[] = [];
  const ticketService = {
    addLiveTipToTicket: () => asked.push('add'),
    removeTip: () => asked.push('remove'),
    hasLiveBetPickCodeForMatch: () => isPicked,
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: LocaleStateService, useValue: { getLocale: () => 'sr' } },
      { provide: OdFeedService, useValue: { isFeedDisabled: () => isFeedOff } },
      { provide: TicketService, useValue: ticketService },
      { provide: VibrationService, useValue: { vibrateCustom: () => asked.push('vibrate') } },
      { provide: FavoriteService, useValue: {} },
    ],
  });
  const feed = TestBed.inject(LiveMessageProcessorService);
  const open = { liveStatus: 'RUNNING', showInLive: true, bettingAllowed: true };
  const match = (value: number, state: object) =>
    ({
      matchCode: code,
      header: { matchCode: code, feed: 'LIVE', texts: {}, ...open, ...state },
      odds: { [homeWin]: { NULL: value } },
    }) as unknown as LiveMatchRecord;
  feed.restore({ version: 1, round: 1, matches: [match(1.85, {})] });
  const followed = TestBed.runInInjectionContext(
    () => new FollowedLiveMatch(signal(feed.getLiveHeader(code)), { vibrates: true }),
  );
  feed.apply({ version: 2, matches: [match(odd, { liveStatus, bettingAllowed })] });
  return { asked, tap: () => followed.tapOdd(homeWin, 'NULL') };
}

it.each([
  { name: 'an open odd', state: {}, expected: ['vibrate', 'add'] },
  { name: 'a match that has just stopped', state: { liveStatus: 'STOPPED' }, expected: [] },
  { name: 'a match without betting', state: { bettingAllowed: false }, expected: [] },
  { name: 'a feed that is off', state: { isFeedOff: true }, expected: [] },
  { name: 'a closed odd', state: { odd: -1.85 }, expected: ['vibrate'] },
  {
    name: 'a closed odd on the slip',
    state: { odd: -1.85, isPicked: true },
    expected: ['vibrate', 'remove'],
  },
])('a tap on $name asks the slip for $expected', ({ state, expected }) => {
  const { asked, tap } = follow(state);
  tap();
  expect(asked).toEqual(expected);
});
