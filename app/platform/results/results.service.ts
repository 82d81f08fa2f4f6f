import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import { playerTimeZone } from '../base/requests/player-time-zone';
import { PackedResults, unpackResults } from './packed-results';
import type { ResultsOfDay } from './result-match';

/** How the matches of today and of the ten days before went. */
@Service()
export class ResultsService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/results`;

  /** `day` is written "dd.MM.yyyy.". Callers may change what they get. */
  getResultsPerDay(lang: string, day: string): Observable<ResultsOfDay | null> {
    const params = { language: lang, ...playerTimeZone() };
    return this.http.get<PackedResults | null>(`${this.address}/${day}`, { params }).pipe(
      answeredInTime,
      map((results) => results && unpackResults(results)),
    );
  }
}
