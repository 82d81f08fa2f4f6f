import { inject, Signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { TranslateService } from '@ngx-translate/core';
import { EMPTY, map, Observable } from 'rxjs';
import type { PrematchMatch } from '../../platform/offer/offer-records';
import { Loaded } from '../../shared/loaded';
import { ListRenewalService } from '../../shared/offer/list-renewal.service';
import type { HighlightList } from './highlight-list';

interface Answer {
  sport: string;
  matches: PrematchMatch[];
}

/** The matches of one sport in a list of highlights. Create it in a field of the list's component. */
export class HighlightMatches {
  private readonly answer: Loaded<Answer>;

  /** Each list has its own limit, because lists on covered pages also go on loading. */
  constructor(
    private readonly list: Signal<HighlightList>,
    private readonly sport: Signal<string | undefined>,
    private readonly limit: Signal<number | undefined>,
  ) {
    this.answer = new Loaded(
      () => this.request(),
      toObservable(sport),
      inject(TranslateService).onLangChange,
    );
    inject(ListRenewalService).renew(this.answer, () => this.get());
  }

  /**
   * Undefined until the matches of the chosen sport have arrived. Those of the old sport do not fit,
   * because the columns have already changed.
   */
  get(): PrematchMatch[] | undefined {
    if (this.list().hasNoSports()) return [];
    const answer = this.answer.get();
    return answer?.sport === this.sport() ? answer?.matches : undefined;
  }

  hasFailed(): boolean {
    return this.answer.hasFailed() || this.list().hasFailed();
  }

  tryAgain(): void {
    if (this.list().hasFailed()) this.list().loadSports();
    else this.answer.load();
  }

  private request(): Observable<Answer> {
    const sport = this.sport();
    if (!sport) return EMPTY;
    return this.list()
      .getMatchesAsObs(sport, this.limit())
      .pipe(map(({ esMatches = [] }) => ({ sport, matches: esMatches })));
  }
}
