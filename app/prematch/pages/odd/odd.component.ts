import { Component, computed, inject, input } from '@angular/core';
import { formatOdd } from '../../../platform/base/figures/number-format';
import { BetPickService } from '../../../platform/offer/bet-pick.service';
import type { PrematchMatch } from '../../../platform/offer/offer-records';
import { PrematchBetService } from '../../../platform/offer/prematch-bet.service';
import { NO_SPECIAL_VALUE, specialValueKey } from '../../../platform/offer/special-value';
import type { SpecialValue } from '../../../platform/offer/special-value';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { reportFirstScreen } from '../../../shared/after-first-screen';
import { sizeOf } from '../../../shared/odds/odd-size';

/**
 * The button of one odd. It only shows the odd: the component around it looks the odd up and listens for
 * `(click)`, both with the help of `FollowedMatch`.
 */
@Component({ selector: 'tq-odd', templateUrl: './odd.component.html' })
export class OddComponent {
  private readonly betPickService = inject(BetPickService);
  private readonly prematchBetService = inject(PrematchBetService);
  private readonly ticketService = inject(TicketService);

  readonly match = input<PrematchMatch | null>();
  readonly oddValue = input<number>();
  readonly specValue = input<SpecialValue>();
  readonly showSpecVal = input(true);
  readonly tipTypeCode = input<number>();
  readonly locked = input<boolean>();
  /**
   * Shows the name of the pick. Without it, the button shows the specifiers beside the
   * odd, if there are any.
   */
  readonly showCaption = input(true);
  readonly displaySpecifiers = input<string>();
  readonly betPickGroupId = input<number>();

  protected readonly formatOdd = formatOdd;
  protected readonly sizeOf = sizeOf;
  /** The texts beside the odd, which do not change when the odd does. */
  protected readonly wording = computed(() => {
    const betPick = this.betPickService.getBetPickByKey(
      `${this.tipTypeCode()}_${this.match()?.sport}`,
      this.betPickGroupId(),
    );
    const hasCaption = this.showCaption();
    return {
      hasCaption,
      caption: this.fill(betPick?.caption),
      label: this.fill(betPick?.label),
      /** Text in brackets. */
      specifiers: hasCaption ? this.shownSpecialValue() : this.displaySpecifiers(),
    };
  });
  protected readonly isPicked = computed(() => {
    const match = this.match();
    const tipType = this.tipTypeCode();
    return (
      !!match &&
      tipType !== undefined &&
      this.ticketService.hasTipTypeForMatch(match.matchCode, tipType, this.specValue())
    );
  });

  constructor() {
    reportFirstScreen();
  }

  private shownSpecialValue(): string {
    const value = specialValueKey(this.specValue());
    return this.showSpecVal() && value !== NO_SPECIAL_VALUE ? value : '';
  }

  private fill(template: string | undefined): string {
    const { home = '', away = '', leagueName = '' } = this.match() ?? {};
    const value = this.specValue() || '1';
    return this.prematchBetService.getBetPickOrGroupName(template, value, home, away, leagueName);
  }
}
