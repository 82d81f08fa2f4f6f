import { Component, inject } from '@angular/core';
import { LiveOfferNavigationService } from '../../live/state/live-offer-navigation.service';
import { LiveEventsService } from '../../platform/live/live-events.service';
import { FooterComponent } from '../../shared/footer/footer.component';
import { followWhileShown } from '../../shared/page-base/while-shown';
import { MatchSearchesToken } from '../../shared/search/match-searches';
import { MatchSearchesService } from '../match-searches.service';
import { NavTopComponent } from '../nav-top/nav-top.component';
import { PageStack } from '../page-stack/page-stack';
import { LiveColumnsComponent } from './live-columns.component';
import { PageLayout } from './page-layout';

/** The frame of the live pages. */
@Component({
  selector: 'tq-live-layout',
  templateUrl: './live-layout.component.html',
  styleUrl: './desktop-frame.css',
  imports: [FooterComponent, LiveColumnsComponent, NavTopComponent, PageStack],
  providers: [{ provide: MatchSearchesToken, useExisting: MatchSearchesService }],
})
export class LiveLayoutComponent extends PageLayout {
  constructor() {
    super();
    // The service must exist for the lists to follow the address.
    inject(LiveOfferNavigationService);
    followWhileShown(inject(LiveEventsService).followOdds());
  }
}
