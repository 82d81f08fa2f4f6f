import { HttpClient } from '@angular/common/http';
import { inject, Service, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { textOf } from '../base/configuration/settings';
import { answeredInTime } from '../base/requests/answered-in-time';
import { growingPause, retryBriefly } from '../base/requests/retry-pause';
import type { CasinoGame, CasinoTableLimit } from './casino-game';
import { providerOf } from './game-providers';

/** `gameId` → limits. */
type TableLimits = Record<string, CasinoTableLimit[]>;

const memoryMs = 60_000;
const pauseMs = 30_000;

/** The limits of the live tables, which change from day to day. */
@Service()
export class TableLimitsService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/table-limits.json`;

  private reading: Promise<TableLimits> | undefined;
  private readonly failures = signal(0);
  /** Changes some time after a request has failed: whoever shows tables then asks again. */
  readonly missed = this.failures.asReadonly();

  /** The same games, with limits for the tables that have some. Without an answer, no game has limits. */
  async fill(games: CasinoGame[]): Promise<CasinoGame[]> {
    if (!games.some((game) => providerOf(game).hasLimits)) return games;
    try {
      const limits = await (this.reading ??= this.read());
      return games.map((game) =>
        providerOf(game).hasLimits ? { ...game, limits: limits[game.gameId] } : game,
      );
    } catch (error) {
      console.error('No table limits', error);
      return games;
    }
  }

  /** Several rooms of a page ask at once, so one answer serves all for a while. */
  private read(): Promise<TableLimits> {
    const operatorId = textOf('vivoGamesOperatorId');
    const reply = this.http.get<TableLimits>(this.address, { params: { operatorId } });
    const reading = firstValueFrom(reply.pipe(retryBriefly(), answeredInTime));
    const forget = () => {
      if (this.reading === reading) this.reading = undefined;
    };
    setTimeout(forget, memoryMs);
    reading.catch(() => {
      forget();
      growingPause(1, pauseMs, pauseMs).subscribe(() => this.failures.update((count) => count + 1));
    });
    return reading;
  }
}
