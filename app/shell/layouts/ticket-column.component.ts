import {
  booleanAttribute,
  Component,
  ElementRef,
  EnvironmentInjector,
  inject,
  input,
  signal,
} from '@angular/core';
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
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /**
   * For a layout with a tracker or video above the ticket. The choice of hits appears at the end of the
   * ticket, out of sight there, so the column scrolls to it when the player changes to systems.
   */
  readonly followsSystems = input(false, { transform: booleanAttribute });

  protected readonly isKiosk = inject(KioskHandlerService).isKioskMode();
  protected readonly myTicketTabSelected = signal(false);

  constructor() {
    const injector = inject(EnvironmentInjector);
    afterFirstScreen(() => {
      if (!injector.destroyed) rehearseFirstPick(injector);
    });
  }

  protected showEndOf(ticket: HTMLElement): void {
    if (!this.followsSystems()) return;
    const column = this.element.getBoundingClientRect();
    const hidden = ticket.getBoundingClientRect().bottom - column.bottom;
    const standsStill = matchMedia('(prefers-reduced-motion: reduce)').matches;
    if (hidden > 0) {
      this.element.scrollBy({ top: hidden, behavior: standsStill ? 'instant' : 'smooth' });
    }
  }
}
