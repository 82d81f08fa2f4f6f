import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { catchError, finalize, Observable, retry, throwError, timeout } from 'rxjs';
import { retryPause } from '../retry-pause';
import { DomainService } from '../start-up/domain.service';
import type { OvixResponse } from '../start-up/ovix-response';
import type { PlacementResult, TicketOrder } from './placement';

/** Id of an order without a result. It belongs to this tab alone and outlives a reload. */
const pendingKey = 'platform.pending-order';
/** Afterwards the result is asked for; the operator may still be deciding. */
const answerTimeMs = 20_000;

/** Sends orders so that each one is a ticket once or never, and its result is always known. */
@Service()
export class TicketOrdersService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/ticket`;

  /** Fails only when nobody is logged in. */
  place(order: TicketOrder): Observable<PlacementResult> {
    const id = newId();
    sessionStorage.setItem(pendingKey, id);
    return this.http.post<PlacementResult>(`${this.address}/orders/${id}`, order).pipe(
      timeout(answerTimeMs),
      catchError((error: unknown) =>
        error instanceof HttpErrorResponse && error.status === 401
          ? throwError(() => error)
          : this.resultOf(id),
      ),
      finalize(() => sessionStorage.removeItem(pendingKey)),
    );
  }

  /** The order whose result was lost with the page before this one. */
  pendingResult(): Observable<PlacementResult> | undefined {
    const id = sessionStorage.getItem(pendingKey);
    if (!id) return undefined;
    return this.resultOf(id).pipe(finalize(() => sessionStorage.removeItem(pendingKey)));
  }

  saveExpress(order: TicketOrder): Observable<OvixResponse<{ code: string }>> {
    return this.http.post<OvixResponse<{ code: string }>>(`${this.address}/express`, order);
  }

  /** Never a second order: the money may have moved already. */
  private resultOf(id: string): Observable<PlacementResult> {
    return this.http
      .post<PlacementResult>(`${this.address}/orders/${id}/result`, null)
      .pipe(timeout(answerTimeMs), retry({ delay: retryPause }));
  }
}

/** `crypto.randomUUID` is missing on addresses without https, as in a home network. */
function newId(): string {
  const bytes = [...crypto.getRandomValues(new Uint8Array(16))];
  const digits = bytes.map((byte) => byte.toString(16).padStart(2, '0')).join('');
  return digits.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');
}
