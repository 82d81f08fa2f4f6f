/*
 * Checks the list of running matches and the chosen sport against the real feed processor and
 * router, with only the locale replaced. The first test sends feed messages and compares the
 * published count with the list after each one. The second navigates between addresses and reads
 * the sport that remains.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { BaseRoutes } from '../../platform/base/page/base-routes';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { LiveMatchRecord } from '../../platform/live/live-message';
import type { LiveMatchHeader } from '../../platform/live/live-records';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { LiveOfferHelperService } from './live-offer-helper.service';

/**
 * By default a match is shown and open for betting; a test overrides just the fields that should
 * keep it out of the list.
 */
const match = (matchCode: number, fields: Partial<LiveMatchHeader> = {}) => {
  const open = { showInLive: true, bettingAllowed: true, liveStatus: 'RUNNING' };
  const header = { matchCode, texts: {}, ...open, ...fields };
  return { matchCode, header } as unknown as LiveMatchRecord;
};

function createState() {
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: '**', children: [] }]),
      { provide: LocaleStateService, useValue: { getLocale: () => 'sr' } },
    ],
  });
  return {
    feed: TestBed.inject(LiveMessageProcessorService),
    service: TestBed.inject(LiveOfferHelperService),
  };
}

describe('LiveOfferHelperService', () => {
  it('counts the matches that its lists show', () => {
    const { feed, service } = createState();
    let count = 0;
    service.getLiveMatchesCountAsObs().subscribe((newer) => (count = newer));
    // The count comes from toObservable, which emits in an effect, so without the tick it would
    // still be the number from before the message.
    const countAfter = (...matches: LiveMatchRecord[]) => {
      feed.apply({ version: 2, matches });
      TestBed.tick();
      expect(service.getLiveHeaders()).toHaveLength(count);
      return count;
    };
    const hidden = { showInLive: false };
    const closed = { bettingAllowed: false };
    // Only match 1 is listed: match 3 is closed and came with the restored state, so it does not
    // count as newly begun. Match 6, equally closed, arrives later and is listed until initLive
    // forgets it. Removing match 4 as well then leaves 0.
    feed.restore({ version: 1, round: 1, matches: [match(1), match(2, hidden), match(3, closed)] });

    expect(countAfter()).toBe(1);
    expect(countAfter(match(4), match(5, hidden))).toBe(2);
    expect(countAfter(match(1, hidden))).toBe(1);
    expect(countAfter(match(6, closed)), 'listed before its betting opens').toBe(2);
    service.initLive();
    expect(countAfter({ matchCode: 4, gone: true })).toBe(0);
  });

  it.each([
    { place: 'in a browser', live: () => BaseRoutes.LIVE_OFFER },
    { place: 'at a terminal', live: () => AppNavigationRoutes.KIOSK_LIVE_OFFER },
  ])('forgets the chosen sport when the player leaves the live offer $place', async ({ live }) => {
    // The service has to exist before the first navigation, since its constructor subscribes to
    // the router's events.
    const { service } = createState();
    const router = TestBed.inject(Router);

    await router.navigateByUrl(live());
    service.updateSelectedSport('T');
    await router.navigateByUrl(`${live()}/tennis/T`);
    expect(service.getSelectedSport()).toBe('T');

    await router.navigateByUrl(BaseRoutes.HOME);
    expect(service.getSelectedSport()).toBe('highlighted');
  });
});
