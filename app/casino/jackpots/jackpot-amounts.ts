import { inject, Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map, startWith } from 'rxjs';
import type { CasinoJackpot } from '../../platform/casino/jackpot-records';
import { JackpotService } from '../../platform/casino/jackpot.service';
import { followJackpots } from './follow-jackpots';

/** The levels of the operator's jackpot, the highest first. Empty until they are known. */
export function jackpotAmounts(): Signal<CasinoJackpot[]> {
  followJackpots();
  const jackpotService = inject(JackpotService);
  return toSignal(
    jackpotService.getJackpotObservable().pipe(
      startWith(undefined),
      map(() => [...jackpotService.getJackpotCasinoMap().values()]),
    ),
    { requireSync: true },
  );
}
