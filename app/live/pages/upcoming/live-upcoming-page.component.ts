import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ListRenewalService } from '../../../prematch/state/list-renewal.service';
import { LiveOfferNavService } from '../../state/live-offer-nav.service';
import { LivePageFrameComponent } from '../page-frame/live-page-frame.component';
import { LiveUpcomingComponent } from './live-upcoming.component';

@Component({
  selector: 'tq-live-upcoming-page',
  template: `
    <tq-live-page-frame [heading]="'betMenu.upcoming_title' | translate">
      <tq-live-upcoming />
    </tq-live-page-frame>
  `,
  providers: [ListRenewalService],
  imports: [LivePageFrameComponent, LiveUpcomingComponent, TranslatePipe],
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
