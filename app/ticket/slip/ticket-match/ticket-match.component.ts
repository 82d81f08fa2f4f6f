import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { toClockTime, toDayAndMonth } from '../../../platform/base/figures/local-time';
import { formatOdd } from '../../../platform/base/figures/number-format';
import { getMatchName } from '../../../platform/offer/display-text';
import { PrematchBetService } from '../../../platform/offer/prematch-bet.service';
import { pickCodeOf, printedLeague } from '../../../platform/ticket/bet-slip';
import type { BetSlipMatch, BetSlipTip } from '../../../platform/ticket/bet-slip';
import { CHANGED_ODD, isOutdated } from '../../../platform/ticket/slip-messages';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { ServerTextDirective } from '../../../shared/markup/server-text.directive';
import { ODD_READING_MS } from '../../../shared/taps/meant-presses';
import { ReadFirstDirective } from '../../../shared/taps/read-first.directive';
import { TicketOddComponent } from '../ticket-odd/ticket-odd.component';

const bonusTipLeague = '6';

/** A match on the open ticket, with its picks, their changed odds, and what the operator says about it. */
@Component({
  selector: 'tq-ticket-match',
  templateUrl: './ticket-match.component.html',
  styleUrl: './ticket-match.component.css',
  imports: [ReadFirstDirective, ServerTextDirective, TicketOddComponent, TranslatePipe],
})
export class TicketMatchComponent {
  private readonly prematchBetService = inject(PrematchBetService);
  private readonly ticketService = inject(TicketService);

  readonly match = input.required<BetSlipMatch>();

  protected readonly changedOdd = CHANGED_ODD;
  protected readonly isOutdated = isOutdated;
  protected readonly readingMs = () => ODD_READING_MS;
  protected readonly formatOdd = formatOdd;
  protected readonly getMatchName = getMatchName;
  protected readonly day = computed(() => toDayAndMonth(this.match().kickOffTime));
  protected readonly time = computed(() => toClockTime(this.match().kickOffTime));
  protected readonly leagueName = computed(() => printedLeague(this.match()));
  protected readonly isBonusTip = computed(() => this.match().leagueType === bonusTipLeague);
  /** How many other matches the slip must hold for this one. */
  protected readonly companions = computed(() => {
    const least = Number(this.match().conditions);
    return least > 1 ? least - 1 : 0;
  });
  protected readonly tips = computed(() =>
    this.match()
      .getTipTypesAsArray()
      .map((tip) => ({
        ...tip,
        pickCode: pickCodeOf(tip),
        line: this.lineOf(tip),
      })),
  );

  protected removeTip(pickCode: number): void {
    this.ticketService.removeTip(this.match().code, pickCode);
  }

  protected acceptOdd(pickCode: number, odd: number): void {
    this.ticketService.oddCorrectionOnTicket(this.match().code, pickCode, odd);
  }

  private lineOf({ specialValue, betPickDisplaySpecifiers }: BetSlipTip): string | undefined {
    return this.prematchBetService.isSpecValueWithSpecifiers(specialValue)
      ? betPickDisplaySpecifiers
      : specialValue;
  }
}
