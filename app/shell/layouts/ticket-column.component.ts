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
import { MovesByItselfDirective } from '../../shared/taps/moves-by-itself.directive';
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
    MovesByItselfDirective,
    TicketStatusComponent,
  ],
})
export class TicketColumnComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** They are for tickets on paper, and for those that wait to be paid at a betting shop. */
  protected readonly hasTicketChecks =
    isOn('showBettingShops') && !inject(KioskHandlerService).isKioskMode();
  protected readonly myTicketTabSelected = signal(false);
  private readonly tabs = viewChild.required(NavTopTicketComponent, { read: ElementRef });

  constructor() {
    const slip = inject(OpenSlip);
    const isEmpty = computed(() => slip.systems.size === 0);
    afterRenderEffect({
      read: () => {
        isEmpty();
        this.showStartOfTicket();
      },
    });
    const injector = inject(EnvironmentInjector);
    afterFirstScreen(() => {
      if (!injector.destroyed) rehearseFirstPick(injector);
    });
  }

  /**
   * A long ticket that was placed leaves the column scrolled down to the banners below it. The next pick
   * would go into a ticket that the player cannot see.
   */
  private showStartOfTicket(): void {
    const tabs = this.tabs().nativeElement as HTMLElement;
    const hidden = this.element.getBoundingClientRect().top - tabs.getBoundingClientRect().top;
    if (hidden > 0) this.element.scrollBy({ top: -hidden, behavior: 'instant' });
  }

  /**
   * The choice of hits appears at the end of the ticket. Below some matches, or a tracker, it would be out
   * of sight behind the stake.
   */
  protected showEndOf(ticket: HTMLElement): void {
    const hidden =
      ticket.getBoundingClientRect().bottom - this.element.getBoundingClientRect().bottom;
    const standsStill = matchMedia('(prefers-reduced-motion: reduce)').matches;
    const behavior = standsStill ? 'instant' : 'smooth';
    if (hidden > 0) this.element.scrollBy({ top: hidden, behavior });
    // On an upright terminal, the picks scroll by themselves.
    const [picks] = ticket.children;
    picks.scrollTo({ top: picks.scrollHeight, behavior });
  }
}
