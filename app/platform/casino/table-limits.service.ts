import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { answeredInTime } from '../base/answered-in-time';
import { DomainService } from '../base/domain.service';
import { ParameterStore } from '../base/parameter-store';
import { retryBriefly } from '../base/retry-pause';
import type { CasinoGame, CasinoTableLimit } from './casino-game';

/** This provider's games are live tables, which the player enters with the limits of his choice. */
export const limitsProvider = 'VIVO_GAMES';

/** `gameId` → limits. */
type TableLimits = Record<string, CasinoTableLimit[]>;

const memoryMs = 60_000;

/** The limits of the live tables, which change from day to day. */
@Service()
export class TableLimitsService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/table-limits.json`;

  private reading: Promise<TableLimits> | undefined;

  /** The same games, with limits for the tables that have some. Without an answer, no game has limits. */
  async fill(games: CasinoGame[]): Promise<CasinoGame[]> {
    if (!games.some(({ provider }) => provider === limitsProvider)) return games;
    try {
      const limits = await (this.reading ??= this.read());
      return games.map((game) =>
        game.provider === limitsProvider ? { ...game, limits: limits[game.gameId] } : game,
      );
    } catch (error) {
      console.error('No table limits', error);
      return games;
    }
  }

  /** Several rooms of a page ask at once, so one answer serves all for a while. */
  private read(): Promise<TableLimits> {
    setTimeout(() => (this.reading = undefined), memoryMs);
    const operatorId = ParameterStore.getIcParameterValue('vivoGamesOperatorId') ?? '';
    const reply = this.http.get<TableLimits>(this.address, { params: { operatorId } });
    return firstValueFrom(reply.pipe(retryBriefly(), answeredInTime));
  }
}
