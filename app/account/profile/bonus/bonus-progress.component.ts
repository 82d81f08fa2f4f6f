import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { FreeBetBonus } from '../../../platform/account/balance-records';
import { FloatOrNotPipe } from '../../../platform/base/figures/float-or-not.pipe';
import { playedFraction, playedPercent } from './bonus-progress';

/** How much of a bonus's turnover is played. */
@Component({
  selector: 'tq-bonus-progress',
  template: `
    <progress
      [value]="fraction() | floatOrNot"
      [attr.aria-label]="'pio_bonus_status' | translate"
    ></progress>
    <span>{{ percent() | floatOrNot }}%</span>
  `,
  styleUrl: './bonus-progress.component.css',
  imports: [FloatOrNotPipe, TranslatePipe],
})
export class BonusProgressComponent {
  readonly bonus = input.required<FreeBetBonus>();

  protected readonly fraction = computed(() => playedFraction(this.bonus()));
  protected readonly percent = computed(() => playedPercent(this.bonus()));
}
