import { Component, effect, inject, signal, untracked, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MetaService } from '../../../platform/start-up/meta.service';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { ListRenewalService } from '../../../shared/offer/list-renewal.service';
import { PageFrameComponent } from '../../../shared/page-base/page-frame.component';
import { LiveRouteService } from '../../state/live-route.service';
import { LiveUpcomingSportTreeService } from '../../state/live-upcoming-sport-tree.service';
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
  private readonly liveRouteService = inject(LiveRouteService);
  private readonly liveUpcomingSportTreeService = inject(LiveUpcomingSportTreeService);

  /** False while another page covers this one. It must not name that page then. */
  private readonly isOnScreen = signal(false);
  private readonly frame = viewChild(PageFrameComponent);

  constructor() {
    const metaService = inject(MetaService);
    const translationsService = inject(TranslationsService);
    effect(() => {
      this.liveUpcomingSportTreeService.getSelectedSport();
      untracked(() => this.frame()?.scrollToTop());
    });
    effect(() => {
      const sport = this.liveUpcomingSportTreeService.getSelectedSport();
      if (this.isOnScreen()) metaService.nameChoice([translationsService.getSportName(sport)]);
    });
  }

  /** Called by the page stack each time the page is shown. */
  ionViewWillEnter(): void {
    this.liveRouteService.publishSelectedRoute('UPCOMING');
    this.listRenewalService.enter();
    this.isOnScreen.set(true);
  }

  ionViewWillLeave(): void {
    this.listRenewalService.leave();
    this.isOnScreen.set(false);
  }
}
