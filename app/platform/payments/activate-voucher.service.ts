import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { idempotencyKey } from '../money/movement';
import type { PayInReply, VoucherRequest } from './deposit-records';
import { PayInsService, PayInOutcome } from './pay-ins.service';

/** Pays a voucher into the player's account. */
@Service()
export class ActivateVoucherService {
  private readonly http = inject(HttpClient);
  private readonly payInsService = inject(PayInsService);
  private readonly address = `${inject(DomainService).getAddress()}/payments/vouchers`;

  /** With "OK" the money is on the account. `message` is for the player in any case. */
  sendActivateVoucher(code: string, pin: string): Observable<PayInOutcome> {
    return this.payInsService.start({ method: 'voucher' }, (id) => {
      const headers = idempotencyKey(id);
      return this.http.post<PayInReply>(this.address, { code, pin } satisfies VoucherRequest, {
        headers,
      });
    });
  }
}
