import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LiveOfferNavService } from '../../state/live-offer-nav.service';
import { LivePageFrameComponent } from '../page-frame/live-page-frame.component';
import { LiveMultiviewComponent } from './live-multiview.component';

@Component({
  selector: 'tq-live-multiview-page',
  template: `
    <tq-live-page-frame [heading]="'live.multiview.name' | translate">
      <tq-live-multiview />
    </tq-live-page-frame>
  `,
  imports: [LiveMultiviewComponent, LivePageFrameComponent, TranslatePipe],
})
export class LiveMultiviewPageComponent {
  private readonly liveOfferNavService = inject(LiveOfferNavService);

  /** Called by the page stack each time the page is shown. */
  ionViewWillEnter(): void {
    this.liveOfferNavService.publishSelectedRoute('MULTIVIEW');
  }
}
