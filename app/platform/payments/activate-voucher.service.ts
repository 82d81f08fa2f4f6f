import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { DomainService } from '../base/domain.service';
import { idempotencyKey } from '../money/movement';
import type { PayInReply } from './deposit-records';
import { PayInOutcome, PayInsService } from './pay-ins.service';

export interface VoucherOutcome extends PayInOutcome {
  /**
   * This is the result of an earlier pay-in, whose answer was lost. The voucher was not sent, and the player
   * may try it again.
   */
  isEarlier: boolean;
}

/** Pays a voucher into the player's account. */
@Service()
export class ActivateVoucherService {
  private readonly http = inject(HttpClient);
  private readonly payInsService = inject(PayInsService);
  private readonly address = `${inject(DomainService).getAddress()}/payments/vouchers`;

  /** With "OK" the money is on the account. `message` is for the player in any case. */
  sendActivateVoucher(code: string, pin: string): Observable<VoucherOutcome> {
    let isSent = false;
    return this.payInsService
      .start({ method: 'voucher' }, (id) => {
        isSent = true;
        const headers = idempotencyKey(id);
        return this.http.post<PayInReply>(this.address, { code, pin }, { headers });
      })
      .pipe(map((outcome) => ({ ...outcome, isEarlier: !isSent })));
  }
}
