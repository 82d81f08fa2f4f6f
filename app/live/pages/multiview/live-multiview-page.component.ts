import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PageFrameComponent } from '../../../shared/page-base/page-frame.component';
import { LiveRouteService } from '../../state/live-route.service';
import { LiveMultiviewComponent } from './live-multiview.component';

@Component({
  selector: 'tq-live-multiview-page',
  template: `
    <tq-page-frame>
      <h1 class="visually-hidden">{{ 'live.multiview.name' | translate }}</h1>
      <tq-live-multiview />
    </tq-page-frame>
  `,
  imports: [LiveMultiviewComponent, PageFrameComponent, TranslatePipe],
})
export class LiveMultiviewPageComponent {
  private readonly liveRouteService = inject(LiveRouteService);

  /** Called by the page stack each time the page is shown. */
  ionViewWillEnter(): void {
    this.liveRouteService.publishSelectedRoute('MULTIVIEW');
  }
}
