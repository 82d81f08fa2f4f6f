import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  EnvironmentInjector,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { isOn } from '../../platform/base/configuration/settings';
import { OpenSlip } from '../../platform/ticket/open-slip';
import { afterFirstScreen } from '../../shared/after-first-screen';
import { HomeBannerComponent } from '../../shared/banners/home-banner.component';
import { KioskHandlerService } from '../../shared/kiosk/kiosk-handler.service';
import { ExpressTicketSearchComponent } from '../../ticket/check/express-ticket/express-ticket-search.component';
import { TicketStatusComponent } from '../../ticket/check/ticket-status/ticket-status.component';
import { NavTopTicketComponent } from '../../ticket/slip/nav-top-ticket/nav-top-ticket.component';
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
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** They are for tickets on paper, and for those that wait to be paid at a betting shop. */
  protected readonly hasTicketChecks =
    isOn('showBettingShops') && !inject(KioskHandlerService).isKioskMode();
  protected readonly myTicketTabSelected = signal(false);
  private readonly slip = inject(OpenSlip);
  protected readonly hasPicks = computed(() => this.slip.systems.size > 0);
  private readonly tabs = viewChild.required(NavTopTicketComponent, { read: ElementRef });

  constructor() {
    afterRenderEffect({
      read: () => {
        this.hasPicks();
        this.showStartOfTicket();
      },
    });
    const injector = inject(EnvironmentInjector);
    afterFirstScreen(() => {
      if (!injector.destroyed) rehearseFirstPick(injector);
    });
  }

  /** The column may be scrolled down to the banners, and the first pick would go into a ticket out of sight. */
  private showStartOfTicket(): void {
    const tabs = this.tabs().nativeElement as HTMLElement;
    const hidden = this.element.getBoundingClientRect().top - tabs.getBoundingClientRect().top;
    if (hidden > 0) this.element.scrollBy({ top: -hidden, behavior: 'instant' });
  }
}
