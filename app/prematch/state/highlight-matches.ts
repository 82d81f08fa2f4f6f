import { inject, signal, Signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { TranslateService } from '@ngx-translate/core';
import { filter, map, merge, Observable, Subject, switchMap } from 'rxjs';
import type { PrematchMatch } from '../../platform/offer/offer-records';
import { LoadState } from '../../shared/load-state';
import { ListRenewalService } from '../../shared/offer/list-renewal.service';
import type { HighlightList } from './highlight-list';

interface Answer {
  sport: string;
  matches: PrematchMatch[];
}

/** The matches of one sport in a list of highlights. Create it in a field of the list's component. */
export class HighlightMatches {
  private readonly translateService = inject(TranslateService);

  private readonly answer = signal<Answer | undefined>(undefined);
  private readonly state = new LoadState();
  private readonly retries = new Subject<void>();

  /** Each list has its own limit, because lists on covered pages also go on loading. */
  constructor(
    private readonly list: Signal<HighlightList>,
    private readonly sport: Signal<string | undefined>,
    private readonly limit: Signal<number | undefined>,
  ) {
    const repeated = merge(this.retries, this.translateService.onLangChange);
    merge(toObservable(sport), repeated)
      .pipe(
        filter(() => !!this.sport()),
        switchMap(() => this.state.watch(this.request())),
        takeUntilDestroyed(),
      )
      .subscribe((answer) => this.answer.set(answer));
    inject(ListRenewalService)
      .follow(
        () => this.get(),
        () => this.request(),
      )
      .subscribe((answer) => this.answer.set(answer));
  }

  /**
   * Undefined until the matches of the chosen sport have arrived. Those of the old sport do not fit,
   * because the columns have already changed.
   */
  get(): PrematchMatch[] | undefined {
    if (this.list().hasNoSports()) return [];
    const answer = this.answer();
    return answer?.sport === this.sport() ? answer?.matches : undefined;
  }

  hasFailed(): boolean {
    return this.state.hasFailed() || this.list().hasFailed();
  }

  tryAgain(): void {
    if (this.list().hasFailed()) this.list().loadSports();
    else this.retries.next();
  }

  private request(): Observable<Answer> {
    const sport = this.sport()!;
    return this.list()
      .getMatchesAsObs(sport, this.limit())
      .pipe(map(({ esMatches = [] }) => ({ sport, matches: esMatches })));
  }
}
