import { inject, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map, startWith, Subject, switchMap, timer } from 'rxjs';
import { findNewerClient } from '../served-client';
import { ClientRenewalService } from './client-renewal.service';

const noticeMs = 6000;

/** Tells the player that a tap did nothing, because its scripts did not arrive. */
@Service()
export class MissingPartService {
  private readonly clientRenewalService = inject(ClientRenewalService);
  private readonly missed = new Subject<void>();

  /** True for some seconds after each such tap. */
  readonly isTold = toSignal(
    this.missed.pipe(
      switchMap(() =>
        timer(noticeMs).pipe(
          map(() => false),
          startWith(true),
        ),
      ),
    ),
    { initialValue: false },
  );

  /**
   * Looks for a newer client first: once it is published, the operator no longer has
   * this client's scripts.
   */
  async tell(): Promise<void> {
    const newerClient = await findNewerClient();
    if (!newerClient || !this.clientRenewalService.renew(newerClient, location.href)) {
      this.missed.next();
    }
  }
}
