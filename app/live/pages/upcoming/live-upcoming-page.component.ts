import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ListRenewalService } from '../../../shared/offer/list-renewal.service';
import { PageFrameComponent } from '../../../shared/page-base/page-frame.component';
import { LiveOfferNavService } from '../../state/live-offer-nav.service';
import { LiveUpcomingComponent } from './live-upcoming.component';

@Component({
  selector: 'tq-live-upcoming-page',
  template: `
    <tq-page-frame>
      <h1 class="visually-hidden">{{ 'betMenu.upcoming_title' | translate }}</h1>
      <tq-live-upcoming />
    </tq-page-frame>
  `,
  providers: [ListRenewalService],
  imports: [LiveUpcomingComponent, PageFrameComponent, TranslatePipe],
})
export class LiveUpcomingPageComponent {
  private readonly listRenewalService = inject(ListRenewalService);
  private readonly liveOfferNavService = inject(LiveOfferNavService);

  /** Called by the page stack each time the page is shown. */
  ionViewWillEnter(): void {
    this.liveOfferNavService.publishSelectedRoute('UPCOMING');
    this.listRenewalService.enter();
  }

  ionViewWillLeave(): void {
    this.listRenewalService.leave();
  }
}
