import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { BaseRoutes } from '../../platform/base/page/base-routes';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { LiveMatchRecord } from '../../platform/live/live-message';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { LiveOfferHelperService } from './live-offer-helper.service';

const match = (matchCode: number) =>
  ({ matchCode, header: { matchCode, texts: {} } }) as unknown as LiveMatchRecord;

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
  it('counts the running matches once all have arrived, then after each change', () => {
    const { feed, service } = createState();
    const counts: number[] = [];
    service.getLiveMatchesCountAsObs().subscribe((count) => counts.push(count));

    feed.restore({ version: 1, round: 1, matches: [match(1), match(2)] });
    feed.apply({ version: 2, matches: [match(3), { matchCode: 1, gone: true }] });

    expect(counts).toEqual([0, 2, 3, 2]);
  });

  it.each([
    { place: 'in a browser', live: () => BaseRoutes.LIVE_OFFER },
    { place: 'at a terminal', live: () => AppNavigationRoutes.KIOSK_LIVE_OFFER },
  ])('forgets the chosen sport when the player leaves the live offer $place', async ({ live }) => {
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
