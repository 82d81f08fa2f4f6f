import { Component, computed, inject, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import {
  catchError,
  combineLatest,
  defer,
  map,
  Observable,
  of,
  retry,
  startWith,
  switchMap,
} from 'rxjs';
import { growingPause, unansweredPause } from '../../../platform/base/requests/retry-pause';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { CurrentPlayerService } from '../../../platform/base/session/current-player.service';
import type { DepositRequest } from '../../../platform/payments/deposit-records';
import { PaytenService } from '../../../platform/payments/payten.service';
import { LoginHandlerService } from '../../../shared/player/login-handler.service';
import { PaymentByCardDetailsComponent } from '../card/payment-by-card-details.component';

const paid = 0;
const longestPauseMs = 10_000;

class StillOpen extends Error {}

/**
 * What has become of the payment from whose card page the player comes back. Only the operator knows it: anybody
 * can open the address of this page.
 */
@Component({
  selector: 'tq-card-return',
  templateUrl: './card-return.component.html',
  styleUrl: './card-return.component.css',
  imports: [PaymentByCardDetailsComponent, TranslatePipe],
})
export class CardReturnComponent {
  private readonly paytenService = inject(PaytenService);
  private readonly loginHandlerService = inject(LoginHandlerService);

  readonly depositUuid = input<string>();
  readonly closeTransactionDetails = output();

  /** The session may have ended while the player was on the card page. */
  protected readonly authStateService = inject(AuthStateService);
  /** Undefined while nobody knows it yet, null when the operator knows no such payment of this player. */
  protected readonly depositRequest = toSignal(
    combineLatest([toObservable(this.depositUuid), inject(CurrentPlayerService).uuid.changes]).pipe(
      switchMap(([uuid, player]) => (uuid && player ? this.getRequestInfo(uuid) : of(undefined))),
    ),
  );
  protected readonly paymentStatusSuccess = computed(() => this.depositRequest()?.status === paid);

  protected logIn(): void {
    void this.loginHandlerService.logInToGoOn();
  }

  private getRequestInfo(uuid: string): Observable<DepositRequest | null | undefined> {
    return defer(() => this.paytenService.checkPayment(uuid)).pipe(
      map((request) => {
        if (request.status === undefined) throw new StillOpen();
        return request;
      }),
      retry({
        delay: (error, tries) =>
          error instanceof StillOpen
            ? growingPause(tries, longestPauseMs)
            : unansweredPause(error, tries),
      }),
      catchError(() => of(null)),
      startWith(undefined),
    );
  }
}
