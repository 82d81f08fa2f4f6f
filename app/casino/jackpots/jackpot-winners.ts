import { inject, Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { catchError, forkJoin, map, of, scan, switchMap, timer } from 'rxjs';
import type { JackpotLevel, JackpotWinner } from '../../platform/casino/jackpot-records';
import { JackpotService } from '../../platform/casino/jackpot.service';
import { whileShown } from '../../shared/page-base/while-shown';

const refreshMs = 15 * 60_000;
const shownPerLevel = 3;

export interface WinnerRow {
  type: JackpotLevel;
  jackpot: JackpotWinner;
}

/**
 * The newest winners of each level, in the order of the levels. Undefined while they load. After a failure the list
 * stays as it was.
 */
export function jackpotWinners(): Signal<WinnerRow[] | undefined> {
  const jackpotService = inject(JackpotService);
  return toSignal(
    whileShown(timer(0, refreshMs)).pipe(
      switchMap(() =>
        forkJoin([
          jackpotService.getJackpotCasinoConfigAsObservable(),
          jackpotService.getJackpotWinners(),
        ]).pipe(
          map(([levels, winners]) => newestOf(levels, winners)),
          catchError(() => of(undefined)),
        ),
      ),
      scan((former: WinnerRow[], rows) => rows ?? former, []),
    ),
  );
}

function newestOf(
  levels: Map<JackpotLevel, number>,
  winners: Record<string, JackpotWinner[]>,
): WinnerRow[] {
  return [...levels].flatMap(([type, id]) =>
    (winners[String(id)] ?? [])
      .sort((one, other) => other.winningDate - one.winningDate)
      .slice(0, shownPerLevel)
      .map((jackpot) => ({ type, jackpot })),
  );
}
