import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { from, map, mergeMap, Observable, pairwise, shareReplay, startWith } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { WebsocketService } from '../base/feed/websocket.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import { retryBriefly } from '../base/requests/retry-pause';
import { copyRecord } from '../base/state/copy-record';
import { JackpotFeedService } from './jackpot-feed.service';
import {
  type CasinoJackpotMap,
  type JackpotEvent,
  type JackpotLevel,
  jackpotLevels,
  type JackpotState,
  JackpotType,
  type JackpotWinEvent,
  type JackpotWinner,
} from './jackpot-records';

/** The winners change only now and then, and are asked for each time the pointer moves over a level. */
const memoryMs = 60_000;

/** The operator's own jackpot with three levels. */
@Service()
export class JackpotService {
  private readonly http = inject(HttpClient);
  private readonly address = inject(DomainService).getAddress();
  private readonly feed = inject(JackpotFeedService);
  private readonly websocketService = inject(WebsocketService);
  /** The levels do not change during a visit. */
  private readonly levels = this.http
    .get<[JackpotLevel, number][]>(`${this.address}/jackpot-levels.json`)
    .pipe(retryBriefly(), answeredInTime, shareReplay(1));
  private winners:
    { readAt: number; reply: Observable<Record<string, JackpotWinner[]>> } | undefined;

  /** Empty until the amounts are known. */
  getJackpotCasinoMap(): CasinoJackpotMap {
    return toMap(this.feed.state.get());
  }

  /** One event for each level that has changed. When the operator stops the jackpot, the map is empty. */
  getJackpotObservable(): Observable<JackpotEvent> {
    return this.feed.state.changes.pipe(
      startWith({} as JackpotState),
      pairwise(),
      mergeMap(([before, now]) =>
        from(
          jackpotLevels
            .filter((key) => now.casino?.[key] !== before.casino?.[key])
            .map((key) => ({ type: JackpotType.CASINO, key, data: toMap(now, key) })),
        ),
      ),
    );
  }

  /** Level → id under which its winners are found, in the order in which they are shown. */
  getJackpotCasinoConfigAsObservable(): Observable<Map<JackpotLevel, number>> {
    return this.levels.pipe(map((levels) => new Map(levels)));
  }

  /** By the id of their level. */
  getJackpotWinners(): Observable<Record<string, JackpotWinner[]>> {
    if (!this.winners || Date.now() - this.winners.readAt > memoryMs) {
      const reply = this.http
        .get<Record<string, JackpotWinner[]>>(`${this.address}/jackpot-winners.json`)
        .pipe(retryBriefly(), answeredInTime, shareReplay(1));
      this.winners = { readAt: Date.now(), reply };
    }
    return this.winners.reply.pipe(map((winners) => copyRecord(winners)));
  }

  /** Wins of this player and of all others. */
  getWinningJackpotSubject(): Observable<JackpotWinEvent> {
    return this.websocketService.messages('jackpot-win');
  }
}

function toMap({ casino }: JackpotState, changed?: JackpotLevel): CasinoJackpotMap {
  const entries = casino
    ? jackpotLevels.map((key) => [key, { key, data: { amount: casino[key] } }] as const)
    : [];
  return Object.assign(new Map(entries), changed && { amount: casino?.[changed] });
}
