import { inject, Service } from '@angular/core';
import { filter, map, Observable } from 'rxjs';
import { WebsocketService } from '../base/feed/websocket.service';
import type { ResultUpdate } from './result-match';

/** Tells which statistics of a match have changed outside the live feed. */
@Service()
export class EsResultEventsService {
  private readonly updates = inject(WebsocketService).messages('result');

  getResultUpdate(matchId: number): Observable<ResultUpdate> {
    return this.updates.pipe(
      filter((update) => update.matchId === matchId),
      map(({ homeStat, awayStat }) => ({ homeStat, awayStat })),
    );
  }
}
