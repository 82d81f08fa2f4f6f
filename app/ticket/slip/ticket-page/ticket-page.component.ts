import { afterNextRender, Component, inject, signal, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { WayBackService } from '../../../shared/links/way-back.service';
import { PageHeaderComponent } from '../../../shared/page-base/page-header.component';
import { SharedPageModule } from '../../../shared/page-base/shared-page-module';
import { AppNavigationRoutes } from '../../../shared/routes/app-navigation-routes';
import { TicketSharedModule } from '../ticket-shared-module';

/** The ticket as a page of its own, on the phone. */
@Component({
  selector: 'tq-ticket-page',
  templateUrl: './ticket-page.component.html',
  styleUrl: './ticket-page.component.css',
  imports: [...SharedPageModule, ...TicketSharedModule, PageHeaderComponent],
})
export class TicketPageComponent {
  private readonly authStateService = inject(AuthStateService);
  private readonly wayBackService = inject(WayBackService);
  private readonly ticketService = inject(TicketService);
  protected readonly viewTypeService = inject(ViewTypeService);

  protected readonly myTicketTabSelected = signal(false);
  private readonly content = viewChild.required(IonContent);
  protected readonly scroller = signal<HTMLElement | undefined>(undefined);

  constructor() {
    afterNextRender(() => void this.findScroller());
  }

  ionViewWillEnter(): void {
    const isEmpty = this.ticketService.getTicket().systems.size === 0;
    this.myTicketTabSelected.set(isEmpty && this.authStateService.isAuthenticated());
  }

  ionViewWillLeave(): void {
    this.myTicketTabSelected.set(false);
  }

  protected back(): void {
    this.wayBackService.goBack(AppNavigationRoutes.LANDING_HOME_PAGE);
  }

  private async findScroller(): Promise<void> {
    this.scroller.set(await this.content().getScrollElement());
  }
}
