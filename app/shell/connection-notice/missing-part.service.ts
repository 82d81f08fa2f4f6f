import { inject, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map, startWith, Subject, switchMap, timer } from 'rxjs';
import { isHeldBack } from '../../shared/client-parts';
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
   * this client's scripts. `address` is that of the wanted page, if it was one.
   */
  async tell(error: unknown, address?: string): Promise<void> {
    const newerClient = await findNewerClient();
    if (newerClient && this.clientRenewalService.renew(newerClient, address ?? location.href))
      return;
    if (newerClient === '' && (await isHeldBack(error))) this.clientRenewalService.reload(address);
    else this.missed.next();
  }
}
