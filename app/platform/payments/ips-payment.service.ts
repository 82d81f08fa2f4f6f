import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { textOf } from '../base/configuration/settings';
import { loadScript } from '../base/outside/outside-scripts';
import type { OvixResponse } from '../base/requests/ovix-response';
import { StateValue } from '../base/state/state-value';
import { idempotencyKey } from '../money/movement';

/** The provider's script for instant payments, and the request that begins one. */
@Service()
export class IpsPaymentService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/ips/deposit/create.json`;
  private readonly scriptLoaded$ = new StateValue(false);

  /** Tells whether the script runs. A script that has not arrived is requested again by the next call. */
  async loadIPSScript(): Promise<boolean> {
    const runs = await loadScript(textOf('ipsScriptUrl'));
    if (runs) this.scriptLoaded$.publish(true);
    return runs;
  }

  isScriptLoadedObservable(): Observable<boolean> {
    return this.scriptLoaded$.changes;
  }

  /**
   * With "OK", `data` is the id of the deposit. `movement` is the id under which the operator keeps the
   * result.
   */
  createDeposit(amount: string, movement: string): Observable<OvixResponse<string> | null> {
    const address = `${this.address}?depositAmount=${encodeURIComponent(amount)}`;
    const headers = {
      'Content-Type': 'application/json; charset=UTF-8',
      ...idempotencyKey(movement),
    };
    return this.http.post<OvixResponse<string> | null>(address, null, { headers });
  }
}
