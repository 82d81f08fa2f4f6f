import { Component, inject, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ViewTypeService } from '../../../platform/base/view-type.service';
import { WayBackService } from '../../../shared/links/way-back.service';
import { PageHeaderComponent } from '../../../shared/page-base/page-header.component';
import { SharedPageModule } from '../../../shared/page-base/shared-page-module';
import { AppNavigationRoutes } from '../../../shared/routes/app-navigation-routes';
import { TicketSharedModule } from '../ticket-shared-module';
import { TicketTab } from '../ticket-tab';

const scrollMs = 500;

/** The ticket as a page of its own, on the phone. */
@Component({
  selector: 'tq-ticket-page',
  templateUrl: './ticket-page.component.html',
  styleUrl: './ticket-page.component.css',
  imports: [...SharedPageModule, ...TicketSharedModule, PageHeaderComponent],
  providers: [TicketTab],
})
export class TicketPageComponent {
  private readonly wayBackService = inject(WayBackService);
  protected readonly viewTypeService = inject(ViewTypeService);
  private readonly content = viewChild.required(IonContent);

  protected readonly tab = inject(TicketTab);

  ionViewWillEnter(): void {
    this.tab.enter();
  }

  ionViewWillLeave(): void {
    this.tab.leave();
  }

  protected back(): void {
    this.wayBackService.goBack(AppNavigationRoutes.LANDING_HOME_PAGE);
  }

  protected scrollToBottom(): void {
    const standsStill = matchMedia('(prefers-reduced-motion: reduce)').matches;
    void this.content().scrollToBottom(standsStill ? 0 : scrollMs);
  }
}
