import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { LiveOfferHelperService } from '../../live/state/live-offer-helper.service';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import { LocaleStateService } from '../../platform/base/locale-state.service';
import { LiveLayoutComponent } from './live-layout.component';

it.each([
  { path: 'live-offer/tennis/T', chosen: null, sport: 'T' },
  { path: 'live-offer', chosen: null, sport: 'highlighted' },
  { path: 'live-offer/tennis/T/special/one-v-two/7', chosen: null, sport: 'highlighted' },
  { path: 'live-offer/tennis/T', chosen: 'S', sport: 'S' },
])('$path, with $chosen chosen before, begins with $sport', async ({ path, chosen, sport }) => {
  TestBed.overrideComponent(LiveLayoutComponent, { set: { template: '', imports: [] } });
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        { path: 'locale/live-offer/:sportName/:sport', children: [] },
        { path: 'locale/live-offer/:sport/:sportId/special/:matchHomeAway/:code', children: [] },
        { path: '**', children: [] },
      ]),
      { provide: LocaleStateService, useValue: { getLocale: () => 'sr' } },
    ],
  });
  const liveOfferHelperService = TestBed.inject(LiveOfferHelperService);
  if (chosen) liveOfferHelperService.updateSelectedSport(chosen);
  await TestBed.inject(Router).navigateByUrl(`/locale/${path}`);
  TestBed.createComponent(LiveLayoutComponent);

  TestBed.inject(LiveMessageProcessorService).restore({ version: 1, round: 1, matches: [] });
  expect(liveOfferHelperService.getSelectedSport()).toBe(sport);
});
