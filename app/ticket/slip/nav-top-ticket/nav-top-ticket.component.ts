import { Component, computed, ElementRef, inject, input, output, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { SlipReplacingService } from '../../handler/slip-replacing.service';
import { TicketHandlerService } from '../../handler/ticket-handler.service';
import {
  LoadTickets,
  UserPlayedTicketsComponent,
} from '../../played/played-tickets/user-played-tickets.component';

/** Switches between the open ticket and the played ones, and chooses the play mode of the open one. */
@Component({
  selector: 'tq-nav-top-ticket',
  templateUrl: './nav-top-ticket.component.html',
  styleUrl: './nav-top-ticket.component.css',
  imports: [TranslatePipe, UserPlayedTicketsComponent],
})
export class NavTopTicketComponent {
  private readonly ticketService = inject(TicketService);
  private readonly ticketHandlerService = inject(TicketHandlerService);
  protected readonly slipReplacingService = inject(SlipReplacingService);
  protected readonly authStateService = inject(AuthStateService);
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly myTicketTabSelected = input(false);
  /** Emits the new tab: true for the played tickets. */
  readonly myTicketSelectedOutput = output<boolean>();

  protected readonly loadMyTickets: LoadTickets = { load: true, timeFilter: 'rest' };
  protected readonly isKiosk = inject(KioskHandlerService).isKioskMode();
  protected readonly matchCount = computed(
    () => this.ticketService.getTicket().getMatchesAsArray().length,
  );
  protected readonly isSystem = computed(() => this.ticketService.isSystemSelected());
  protected readonly isCombo = computed(() => this.matchCount() > 1);
  private readonly ticketTab = viewChild.required<ElementRef<HTMLElement>>('ticketTab');

  constructor() {
    // Visitors have no second tab, so they could not leave it.
    this.authStateService.ended
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.myTicketSelectedOutput.emit(false));
  }

  focus(): void {
    this.ticketTab().nativeElement.focus({ preventScroll: true });
  }

  protected changeTab(toPlayedTickets: boolean): void {
    if (this.authStateService.isAuthenticated()) this.myTicketSelectedOutput.emit(toPlayedTickets);
  }

  protected playSystem(on: boolean): void {
    this.ticketHandlerService.sendPlaySystemEvent(on);
  }
}
