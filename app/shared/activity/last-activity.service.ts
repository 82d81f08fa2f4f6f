import { DestroyRef, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, map, merge, Observable, throttleTime } from 'rxjs';
import { numberOf } from '../../platform/base/configuration/settings';
import { StateValue } from '../../platform/base/state/state-value';
import { browserStorage } from '../../platform/base/storage/browser-storage';

const storageKey = 'last-activity';
const minuteMs = 60_000;

/** Tells when the player comes back after a pause. All tabs share the time of the last activity. */
@Service()
export class LastActivityService {
  private readonly destroyRef = inject(DestroyRef);
  /** 0 when tracking is off. */
  private readonly gapMs = numberOf('lastActivity.throttleTime.minutes') * minuteMs;
  private readonly lastActivity = new StateValue<number | null>(null);

  init(): void {
    this.save(Date.now());
    if (this.gapMs) this.track();
  }

  /** The time of each first activity after a pause; starts with the latest one. */
  getLastActivityAsObs(): Observable<number | null> {
    return this.lastActivity.changes;
  }

  private track(): void {
    merge(
      fromEvent(document, 'click'),
      fromEvent(document, 'mousemove'),
      fromEvent(window, 'focus'),
      fromEvent(window, 'ionScroll'),
    )
      .pipe(
        // The next operator holds what came last, and an event would hold the page that the player has left.
        map(() => Date.now()),
        throttleTime(minuteMs),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((time) => this.handle(time));
  }

  private handle(time: number): void {
    // All tabs write the time of the last activity to this key. A missing or
    // unreadable text counts as now.
    const stored = Date.parse(browserStorage.getItem(storageKey) ?? '') || Date.now();
    if (time - stored > this.gapMs) this.lastActivity.publish(time);
    this.save(time);
  }

  private save(time: number): void {
    browserStorage.setItem(storageKey, new Date(time).toString());
  }
}
