import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom, Observable } from 'rxjs';
import { answeredInTime } from '../base/answered-in-time';
import { DomainService } from '../base/domain.service';
import type { ViewType } from '../base/global-config';
import { ParameterStore } from '../base/parameter-store';
import { retryBriefly } from '../base/retry-pause';

import type { CasinoGame, CasinoTableLimit } from './casino-game';
import { ProvidersService } from './providers.service';
import { roundStatus, type Tournament, type TournamentStatus } from './tournament';

/** `gameId`, "#" and `provider` → game. */
export type CasinoGamesMap = Map<string, CasinoGame>;

const limitsProvider = 'VIVO_GAMES';

/** The tournaments of the casino, with their rankings and games. */
@Service()
export class TournamentService {
  private readonly http = inject(HttpClient);
  private readonly translateService = inject(TranslateService);
  private readonly providersService = inject(ProvidersService);
  private readonly address = inject(DomainService).getAddress();

  /** In display order. */
  getITournamentList(viewType: ViewType): Observable<Tournament[]> {
    return this.request('tournaments', { viewType });
  }

  getITournamentWithRoundData(viewType: ViewType, tournamentId: string): Observable<Tournament> {
    return this.request('tournament', { viewType, tournamentId });
  }

  /** Leaves out the games whose provider is switched off. */
  populateTournametCasinoGames(games: CasinoGame[] | undefined): {
    casinoGames: CasinoGame[];
    casinoGamesMap: CasinoGamesMap;
  } {
    const casinoGames = (games ?? []).filter(({ provider }) =>
      this.providersService.isEnabled(provider),
    );
    const casinoGamesMap = new Map(
      casinoGames.map((game) => [`${game.gameId}#${game.provider}`, game]),
    );
    return { casinoGames, casinoGamesMap };
  }

  /** The same games, with limits for the tables that have some. Without an answer, no game has limits. */
  async setTournametVivoLimits(casinoGamesMap: CasinoGamesMap): Promise<CasinoGame[]> {
    const games = [...casinoGamesMap.values()];
    if (!games.some(({ provider }) => provider === limitsProvider)) return games;
    try {
      const operatorId = ParameterStore.getIcParameterValue('vivoGamesOperatorId') ?? '';
      const limits = await firstValueFrom(
        this.request<Record<string, CasinoTableLimit[]>>('table-limits', { operatorId }),
      );
      return games.map((game) =>
        game.provider === limitsProvider ? { ...game, limits: limits[game.gameId] } : game,
      );
    } catch (error) {
      console.error('No table limits', error);
      return games;
    }
  }

  /** A word for style classes. */
  getRoundStatus(status: number): 'announce' | 'active' | 'over' {
    if (status === roundStatus.notStarted) return 'announce';
    return status === roundStatus.running ? 'active' : 'over';
  }

  /** Says how far the round is, or the tournament when it has only one round or is finished. */
  statusLabel(
    status: number,
    tournamentStatus: TournamentStatus,
    translatedName: string,
    maxRounds: number,
  ): string {
    const subject = maxRounds > 1 && tournamentStatus !== 'OVER' ? 'round' : 'tournament';
    return this.translateService.instant(`tournaments.${subject}_${this.getRoundStatus(status)}`, {
      name: translatedName,
    }) as string;
  }

  private request<T>(name: string, params: Record<string, string>): Observable<T> {
    const reply = this.http.get<T>(`${this.address}/${name}.json`, { params });
    return reply.pipe(retryBriefly(), answeredInTime);
  }
}
