import {
  booleanAttribute,
  Component,
  input,
  OnChanges,
  signal,
  SimpleChange,
  SimpleChanges,
  WritableSignal,
} from '@angular/core';

export type ScoreValue = number | string | undefined;

const FLIP_MS = 2000;

const isEmpty = (value: ScoreValue) => value === undefined || value === '';
/** -1 and -2 stand for a score that the operator does not know. */
const isUnavailable = (value: ScoreValue) => Number(value) === -1 || Number(value) === -2;

/** A score, home above away. A side turns over when its score changes. */
@Component({
  selector: 'tq-result-score',
  template: `
    @if (name(); as name) {
      <span class="visually-hidden">{{ name }}</span>
    }
    <span class="animated" [class]="homeFlip()">{{ toText(homeValue()) }}</span>
    <span class="animated" [class]="awayFlip()">{{ toText(awayValue()) }}</span>
  `,
  host: { '[class.display-none]': 'isHidden()' },
})
export class ResultScoreComponent implements OnChanges {
  readonly homeValue = input.required<ScoreValue>();
  readonly awayValue = input.required<ScoreValue>();
  /** For screen readers. The eye finds it above the column. */
  readonly name = input('');
  /** Shows 0:0 as well. */
  readonly showZero = input(false, { transform: booleanAttribute });
  /** Shows a dash for a score that the operator does not know. */
  readonly showUnknown = input(false, { transform: booleanAttribute });

  protected readonly homeFlip = signal('');
  protected readonly awayFlip = signal('');
  private readonly timers = new Map<WritableSignal<string>, ReturnType<typeof setTimeout>>();

  ngOnChanges({ homeValue, awayValue }: SimpleChanges<ResultScoreComponent>): void {
    this.flipAfter(homeValue, this.homeFlip);
    this.flipAfter(awayValue, this.awayFlip);
  }

  protected isHidden(): boolean {
    const sides = [this.homeValue(), this.awayValue()];
    return (
      sides.every(isEmpty) ||
      (!this.showZero() && sides.every((value) => String(value) === '0')) ||
      (!this.showUnknown() && sides.some(isUnavailable))
    );
  }

  protected toText(value: ScoreValue): ScoreValue {
    return isUnavailable(value) ? '-' : value;
  }

  /** The first score of a side does not turn over, because nothing has happened then. */
  private flipAfter(
    change: SimpleChange<ScoreValue> | undefined,
    flip: WritableSignal<string>,
  ): void {
    if (change?.previousValue === undefined || change.currentValue === undefined) return;
    flip.set('on flipInX');
    clearTimeout(this.timers.get(flip));
    this.timers.set(
      flip,
      setTimeout(() => flip.set('off'), FLIP_MS),
    );
  }
}
