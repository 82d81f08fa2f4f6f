import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { catchError, EMPTY, merge, Observable, of, switchMap } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { WebsocketService } from '../base/feed/websocket.service';
import { retryUntilAnswered } from '../base/requests/retry-pause';
import { AuthStateService } from '../base/session/auth-state.service';
import { StateValue } from '../base/state/state-value';
import type { TicketGift } from './bet-slip';

/** A gift with which the player can pay his next ticket. */
@Service()
export class TicketGiftService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/ticket/gift`;
  private readonly authStateService = inject(AuthStateService);
  readonly gift = new StateValue<TicketGift | null>(null);

  constructor() {
    merge(of(null), this.authStateService.changes, inject(WebsocketService).whenOutdated('gifts'))
      .pipe(switchMap(() => this.load()))
      .subscribe((gift) => this.gift.publish(gift));
  }

  private load(): Observable<TicketGift | null> {
    return this.authStateService.isAuthenticated()
      ? this.http.get<TicketGift | null>(this.address).pipe(
          retryUntilAnswered(),
          catchError(() => EMPTY),
        )
      : of(null);
  }
}
