import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { Observable } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import type { ViewType } from '../base/configuration/global-config';
import { answeredInTime } from '../base/requests/answered-in-time';
import { retryBriefly } from '../base/requests/retry-pause';
import { type CasinoGame, type CasinoGamesMap, gameKey } from './casino-game';
import { ProvidersService } from './providers.service';
import { TableLimitsService } from './table-limits.service';
import { roundStatus, type Tournament, type TournamentStatus } from './tournament';

/** The tournaments of the casino, with their rankings and games. */
@Service()
export class TournamentService {
  private readonly http = inject(HttpClient);
  private readonly translateService = inject(TranslateService);
  private readonly providersService = inject(ProvidersService);
  private readonly tableLimitsService = inject(TableLimitsService);
  private readonly address = inject(DomainService).getAddress();

  /** In display order. */
  getITournamentList(viewType: ViewType): Observable<Tournament[]> {
    return this.request('tournaments', { viewType });
  }

  getITournamentWithRoundData(viewType: ViewType, tournamentId: string): Observable<Tournament> {
    return this.request('tournament', { viewType, tournamentId });
  }

  /** Leaves out the games whose provider is switched off. */
  populateTournamentCasinoGames(games: CasinoGame[] | undefined): {
    casinoGames: CasinoGame[];
    casinoGamesMap: CasinoGamesMap;
  } {
    const casinoGames = (games ?? []).filter(({ provider }) =>
      this.providersService.isEnabled(provider),
    );
    const casinoGamesMap = new Map(casinoGames.map((game) => [gameKey(game), game]));
    return { casinoGames, casinoGamesMap };
  }

  setTournamentVivoLimits(casinoGamesMap: CasinoGamesMap): Promise<CasinoGame[]> {
    return this.tableLimitsService.fill([...casinoGamesMap.values()]);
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
