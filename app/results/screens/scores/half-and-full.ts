import { computed, Directive, input } from '@angular/core';
import { translate } from '@ngx-translate/core';
import { isFirstHalfRunning } from '../../../platform/live/first-half';
import { sportOf } from '../../../platform/live/sports';
import { getScoreboard } from './scoreboard-of-sport';
import type { ShownResult } from './shown-result';

/** What the scoreboards with one score for the first half and one for the whole match have in common. */
@Directive()
export abstract class HalfAndFull {
  readonly results = input.required<ShownResult>();
  readonly sport = input.required<string>();
  readonly isLive = input.required<boolean>();

  protected readonly rules = computed(() => sportOf(this.sport()));
  protected readonly halfTimeName = translate('results.half_time');
  protected readonly scoreName = translate('results.score');
  /** Shows a dash for a score that the operator does not know, instead of nothing. */
  protected readonly tellsUnknown: boolean = true;

  protected showsFirstHalf(): boolean {
    return this.hasFirstHalf() && !(this.isLive() && isFirstHalfRunning(this.results().phase));
  }

  protected hasFirstHalf(): boolean {
    return this.rules().hasHalfInResults ?? getScoreboard(this.sport()) === 'default';
  }
}
