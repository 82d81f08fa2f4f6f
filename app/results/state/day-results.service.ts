import { inject, Service } from '@angular/core';
import { Observable, take, tap } from 'rxjs';
import { LocaleStateService } from '../../platform/base/locale-state.service';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import { O2ModelUtilService } from '../../platform/results/o2-model-util.service';
import { ResultMatch, ResultsOfDay, resultStatus } from '../../platform/results/result-match';
import { ResultsService } from '../../platform/results/results.service';

/** Loads the results of a day in the player's language, and completes their records. */
@Service()
export class DayResultsService {
  private readonly localeStateService = inject(LocaleStateService);
  private readonly liveMessageProcessorService = inject(LiveMessageProcessorService);
  private readonly o2ModelUtilService = inject(O2ModelUtilService);
  private readonly resultsService = inject(ResultsService);

  /** `day` is written "dd.MM.yyyy.". null when nothing was played on it. */
  load(day: string): Observable<ResultsOfDay | null> {
    return this.resultsService.getResultsPerDay(this.localeStateService.getLocale(), day).pipe(
      take(1),
      tap((results) => {
        for (const match of Object.values(results?.resultsMap ?? {}).flat()) this.extend(match);
      }),
    );
  }

  private extend(match: ResultMatch): void {
    const { status, matchCode, matchResult } = match;
    const canBeLive = status === resultStatus.notStarted || status === resultStatus.live;
    if (canBeLive && this.liveMessageProcessorService.getLiveResults(matchCode)) {
      match.resultsType = 'LIVE';
    }
    if (matchResult) {
      Object.assign(matchResult, this.o2ModelUtilService.parseResultObject(matchResult));
    }
  }
}
