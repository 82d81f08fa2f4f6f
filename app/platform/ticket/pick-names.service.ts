import { inject, Service } from '@angular/core';
import { BetPickService } from '../offer/bet-pick.service';
import { fillTemplate, hasSpecifiers } from '../offer/display-text';
import type { BetSlipTip, OfferedMatch } from './bet-slip';

type Description = Pick<
  BetSlipTip,
  | 'name'
  | 'tipTypeGroupName'
  | 'market'
  | 'wins'
  | 'mayWin'
  | 'betDisplaySpecifiers'
  | 'betPickDisplaySpecifiers'
>;

/** The texts on the slip in the player's language. */
@Service()
export class PickNamesService {
  private readonly betPickService = inject(BetPickService);

  /** Name and market of a pick, and with which results it wins. The slip shows its special value beside the name. */
  describe(
    pickCode: number,
    specialValue: string | undefined,
    { sport, home, away, leagueName }: OfferedMatch,
  ): Description {
    const group = this.betPickService.getHomeGroup(pickCode, sport);
    const betPick = this.betPickService.getBetPickByKey(`${pickCode}_${sport}`, group?.id);
    const fill = (template: string | undefined, value = specialValue) =>
      fillTemplate(template, value, home, away, leagueName);
    const marketName = fill(group?.name);
    const tellsValue = marketName !== fill(group?.name, '1=1');
    return {
      name: fill(betPick?.caption, '1=1'),
      tipTypeGroupName: marketName,
      // Without a definition, the pick gets a market of its own and excludes no other pick.
      market: betPick?.market ?? -pickCode,
      wins: betPick?.wins,
      mayWin: betPick?.mayWin,
      ...(hasSpecifiers(specialValue) && {
        betDisplaySpecifiers: tellsValue ? '' : fill(group?.displaySpecifiers),
        betPickDisplaySpecifiers: fill(betPick?.displaySpecifiers),
      }),
    };
  }
}
