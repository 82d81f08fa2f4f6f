import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import type { OvixResponse } from '../base/requests/ovix-response';
import { retryBriefly } from '../base/requests/retry-pause';
import { MoneyJournalService } from '../money/money-journal.service';
import { idempotencyKey } from '../money/movement';
import type { MovementKind, Outcome } from '../money/movement';

/** With "OK", `data` is the amount paid in. Otherwise `message` is for the player, if there is one. */
export type QrDepositReply = OvixResponse<number>;
export type QrDepositOutcome = Outcome<QrDepositReply, null>;

/**
 * Pays money into the player's account with a code that he has scanned. The stored movement does not
 * contain the code, because whoever has it could use it.
 */
abstract class QrDeposits {
  protected readonly http = inject(HttpClient);
  private readonly moneyJournalService = inject(MoneyJournalService);
  protected readonly address = `${inject(DomainService).getAddress()}/payments`;
  private readonly deposits: MovementKind<QrDepositReply, null>;

  /** Results that no screen waits for any more, for example after a reload. */
  readonly untold: Observable<QrDepositOutcome>;

  constructor(private readonly kind: 'qr-voucher' | 'qr-transfer') {
    this.deposits = { name: kind, ask: ({ id }) => this.post('deposits/result', id) };
    this.untold = this.moneyJournalService.untoldResults(this.deposits);
  }

  /** The operator takes each code only once. So a second request may be sent while the first one runs. */
  deposit(code: string): Observable<QrDepositOutcome> {
    return this.moneyJournalService.startBeside(this.deposits, null, (id) =>
      this.post(`${this.kind}s/${encodeURIComponent(code)}`, id),
    );
  }

  private post(path: string, id: string): Observable<QrDepositReply> {
    const headers = idempotencyKey(id);
    return this.http.post<QrDepositReply>(`${this.address}/${path}`, null, { headers });
  }
}

/** Vouchers: withdrawals that another player has left to be paid into this account. */
@Service()
export class QrVoucherDepositService extends QrDeposits {
  constructor() {
    super('qr-voucher');
  }
}

/** Transfers: payments that wait for the player who scans their code. */
@Service()
export class QrTransferDepositService extends QrDeposits {
  constructor() {
    super('qr-transfer');
  }

  /** The amount that the code stands for, or why it cannot be paid in. */
  getAmount(code: string): Observable<QrDepositReply> {
    return this.http
      .get<QrDepositReply>(`${this.address}/qr-transfers/${encodeURIComponent(code)}`)
      .pipe(retryBriefly(), answeredInTime);
  }
}
