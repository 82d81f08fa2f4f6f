import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { map, Observable, of } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { DataLayerDimensionsService } from '../base/outside/data-layer-dimensions.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import { PackedMatches, unpackMatches } from './match-list';
import type { MatchList, SearchAnalytics } from './offer-records';

/** Finds matches by team, league or match code. */
@Service()
export class SearchService {
  private readonly http = inject(HttpClient);
  private readonly dataLayer = inject(DataLayerDimensionsService);
  private readonly address = `${inject(DomainService).getAddress()}/offer/matches/search`;

  searchByQuery(lang: string, term: string, annex: string): Observable<MatchList> {
    if (!term.trim()) return of({ esMatches: [] });
    const params = { language: lang, annex, term };
    return this.http
      .get<PackedMatches>(this.address, { params })
      .pipe(answeredInTime, map(unpackMatches));
  }

  /** Reports a search to the analytics. */
  emitSearchDataChangeSubject(record: SearchAnalytics): void {
    this.dataLayer.dispatch({ event: 'search', ...record });
  }
}
