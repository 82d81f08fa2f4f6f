import { inject, Service, signal } from '@angular/core';
import { AuthStateService } from '../../platform/base/auth-state.service';
import { OpenSlip } from '../../platform/ticket/open-slip';

/** Which tab above the ticket is open. */
@Service({ autoProvided: false })
export class TicketTab {
  private readonly slip = inject(OpenSlip);
  private readonly authStateService = inject(AuthStateService);

  readonly isMyTickets = signal(false);

  /** A player who comes without picks finds his played tickets first. */
  enter(): void {
    this.isMyTickets.set(this.slip.systems.size === 0 && this.authStateService.isAuthenticated());
  }

  leave(): void {
    this.isMyTickets.set(false);
  }
}
