import { inject, Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, forkJoin, map, switchMap, timer } from 'rxjs';
import type { JackpotLevel, JackpotWinner } from '../../platform/casino/jackpot-records';
import { JackpotService } from '../../platform/casino/jackpot.service';

const refreshMs = 15 * 60_000;
const shownPerLevel = 3;

export interface WinnerRow {
  type: JackpotLevel;
  jackpot: JackpotWinner;
}

/** The newest winners of each level, in the order of the levels. Undefined while they load. */
export function jackpotWinners(): Signal<WinnerRow[] | undefined> {
  const jackpotService = inject(JackpotService);
  return toSignal(
    timer(0, refreshMs).pipe(
      switchMap(() =>
        forkJoin([
          jackpotService.getJackpotCasinoConfigAsObservable(),
          jackpotService.getJackpotWinners(),
          // The list stays as it was.
        ]).pipe(catchError(() => EMPTY)),
      ),
      map(([levels, winners]) =>
        [...levels].flatMap(([type, id]) =>
          (winners[String(id)] ?? [])
            .sort((one, other) => other.winningDate - one.winningDate)
            .slice(0, shownPerLevel)
            .map((jackpot) => ({ type, jackpot })),
        ),
      ),
    ),
  );
}
