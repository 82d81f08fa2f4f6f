import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { EMPTY } from 'rxjs';
import { LiveMessageProcessorService } from '../../../platform/live/live-message-processor.service';
import { LastActivityService } from '../../../shared/activity/last-activity.service';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { LiveMatchesService } from '../../state/live-matches.service';
import { LiveOfferHelperService } from '../../state/live-offer-helper.service';
import { LiveOfferNavigationService } from '../../state/live-offer-navigation.service';
import { LiveOfferSearchService } from '../../state/live-offer-search.service';
import { LiveOfferPageComponent } from './live-offer-page.component';

it('tells the host of a terminal each time the matches of all sports appear', async () => {
  const isReady = signal(false);
  const sport = signal('highlighted');
  TestBed.overrideComponent(LiveOfferPageComponent, { set: { template: '', imports: [] } });
  TestBed.configureTestingModule({
    providers: [
      {
        provide: LiveMessageProcessorService,
        useValue: { isLiveOfferReady: isReady },
      },
      { provide: LastActivityService, useValue: { getLastActivityAsObs: () => EMPTY } },
      { provide: LiveMatchesService, useValue: { filterFavoriteMatches: () => [] } },
      {
        provide: LiveOfferHelperService,
        useValue: { getSelectedSport: sport, getFavorites: () => false },
      },
      { provide: LiveOfferNavigationService, useValue: {} },
      { provide: LiveOfferSearchService, useValue: {} },
    ],
  });
  await TestBed.compileComponents();
  const post = vi.spyOn(TestBed.inject(KioskHandlerService), 'sendMessageToKiosk');
  TestBed.inject(KioskHandlerService).enableKioskMode();
  const fixture = TestBed.createComponent(LiveOfferPageComponent);
  await fixture.whenStable();
  expect(post, 'before the first matches').not.toHaveBeenCalled();

  isReady.set(true);
  for (const chosen of ['highlighted', 'T', 'S', 'highlighted']) {
    sport.set(chosen);
    await fixture.whenStable();
  }
  const notice = { origin: 'OFFER_IFRAME', messageType: 'LIVE_OFFER_READY' };
  expect(post.mock.calls).toEqual([[notice], [notice]]);
});
