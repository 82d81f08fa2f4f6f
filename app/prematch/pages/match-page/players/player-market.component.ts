import { Component, computed, inject, input } from '@angular/core';
import { BetPickService } from '../../../../platform/offer/bet-pick.service';
import type { BetPickGroup } from '../../../../platform/offer/offer-records';
import { PrematchBetService } from '../../../../platform/offer/prematch-bet.service';
import type { FollowedMatch } from '../../../state/followed-match';
import { haveSameOdds, OddColumn, OddColumnsService } from '../../match-row/odd-columns.service';
import { OddRowComponent } from '../../match-row/odd-row.component';

/** One market of the players: captions, then a row for each player. */
@Component({
  selector: 'tq-player-market',
  templateUrl: './player-market.component.html',
  styleUrl: './player-market.component.css',
  imports: [OddRowComponent],
})
export class PlayerMarketComponent {
  private readonly betPickService = inject(BetPickService);
  private readonly prematchBetService = inject(PrematchBetService);
  private readonly oddColumnsService = inject(OddColumnsService);

  readonly group = input.required<BetPickGroup>();
  readonly players = input.required<FollowedMatch[]>();

  protected readonly name = computed(() => this.fill(this.group().name));
  protected readonly rows = computed(() =>
    this.players().map((player) => ({
      player,
      columns: computed(() => this.getColumns(player), { equal: haveSameOdds }),
    })),
  );
  /** All players have the same columns, so the first one tells the captions. */
  protected readonly captions = computed(() => {
    const [first] = this.players();
    const sport = first.details()?.sport;
    return this.getColumns(first).map(({ tipTypeCode }) =>
      tipTypeCode
        ? this.fill(
            this.betPickService.getBetPickByKey(`${tipTypeCode}_${sport}`, this.group().id)
              ?.caption,
          )
        : '*',
    );
  });

  private getColumns(player: FollowedMatch): OddColumn[] {
    const match = player.match();
    return match ? this.oddColumnsService.getColumns(match, [this.group()]) : [];
  }

  private fill(template: string | undefined): string {
    const { home = '', away = '', leagueName = '' } = this.players()[0].details() ?? {};
    return this.prematchBetService.getBetPickOrGroupName(template, ' ', home, away, leagueName);
  }
}
