import { Component, EnvironmentInjector, inject, signal } from '@angular/core';
import { afterFirstScreen } from '../../shared/after-first-screen';
import { HomeBannerComponent } from '../../shared/banners/home-banner.component';
import { KioskHandlerService } from '../../shared/kiosk/kiosk-handler.service';
import { ExpressTicketSearchComponent } from '../../ticket/check/express-ticket/express-ticket-search.component';
import { TicketStatusComponent } from '../../ticket/check/ticket-status/ticket-status.component';
import { rehearseFirstPick } from '../../ticket/slip/rehearse-first-pick';
import { TicketSharedModule } from '../../ticket/slip/ticket-shared-module';

/**
 * The open ticket beside the betting pages. What a layout puts inside this element is
 * shown above the ticket.
 */
@Component({
  selector: 'tq-ticket-column',
  templateUrl: './ticket-column.component.html',
  styleUrl: './ticket-column.component.css',
  host: { class: 'panel scroll-y', role: 'complementary' },
  imports: [
    ...TicketSharedModule,
    ExpressTicketSearchComponent,
    HomeBannerComponent,
    TicketStatusComponent,
  ],
})
export class TicketColumnComponent {
  protected readonly isKiosk = inject(KioskHandlerService).isKioskMode();
  protected readonly myTicketTabSelected = signal(false);

  constructor() {
    const injector = inject(EnvironmentInjector);
    afterFirstScreen(() => {
      if (!injector.destroyed) rehearseFirstPick(injector);
    });
  }
}
