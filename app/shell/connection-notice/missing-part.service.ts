import { inject, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map, startWith, Subject, switchMap, timer } from 'rxjs';
import { findNewerClient } from '../served-client';
import { ClientRenewalService } from './client-renewal.service';

const noticeMs = 6000;

/** What becomes of a tap whose scripts did not arrive. */
@Service()
export class MissingPartService {
  private readonly clientRenewalService = inject(ClientRenewalService);
  private readonly missed = new Subject<void>();

  /** For a while after each such tap. */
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

  /** The operator keeps the scripts of his newest client only. */
  async tell(): Promise<void> {
    const newerClient = await findNewerClient();
    if (!newerClient || !this.clientRenewalService.renew(newerClient, location.href)) {
      this.missed.next();
    }
  }
}
