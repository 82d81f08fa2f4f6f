import { signal } from '@angular/core';
import { toLocalDay } from '../../platform/base/local-time';
import type { ResultMatch } from '../../platform/results/result-match';
import { toDayText } from './result-days';

/** A day with favourite matches. The list of favourites fills it, and templates follow each change. */
export class FavoriteDay {
  /** "yyyy-MM-dd", as in the favourites. */
  readonly formatedDay: string;
  /** "dd.MM.yyyy.", as it is shown and requested. */
  readonly unformatedDay: string;

  private readonly isVisible = signal(false);
  private readonly isLoading = signal(false);
  private readonly ended = signal<ResultMatch[]>([]);
  private readonly running = signal<ResultMatch[]>([]);

  /** `index` is the number of days back from today. */
  constructor(
    readonly index: number,
    date: Date,
  ) {
    this.formatedDay = toLocalDay(date);
    this.unformatedDay = toDayText(date);
  }

  get visible(): boolean {
    return this.isVisible();
  }
  set visible(visible: boolean) {
    this.isVisible.set(visible);
  }

  get loading(): boolean {
    return this.isLoading();
  }
  set loading(loading: boolean) {
    this.isLoading.set(loading);
  }

  get matches(): ResultMatch[] {
    return this.ended();
  }
  set matches(matches: ResultMatch[]) {
    this.ended.set(matches);
  }

  get liveMatches(): ResultMatch[] {
    return this.running();
  }
  set liveMatches(matches: ResultMatch[]) {
    this.running.set(matches);
  }
}
