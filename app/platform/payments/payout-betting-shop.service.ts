/*
 * Asks the operator for withdrawal information with one GET, which is sent only when the caller
 * subscribes, and hands the answer on untyped.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';

@Service()
export class PayoutBettingShopService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/profile/infoForWithdrawal.json`;

  /** No screen shows the answer. */
  getInfoForWithdrawal(withdrawalOnBankAccount = false): Observable<unknown> {
    // Without the flag the parameter is left out, not sent as false.
    const params = withdrawalOnBankAccount ? { withdrawalOnBankAccount } : undefined;
    return this.http.get(this.address, { params });
  }
}
