import { parseJackpotBannerOrder, readBonusTable } from './parameter-tables';
import type { JackpotBannerOrder } from './parameter-tables';
import { listOf, textOf } from './settings';

/** Settings that hold a table or a list, for code that cannot inject a service. */
export const ParameterStore = {
  /** Ids of the tournaments to show. */
  getTournamentIds(): string[] {
    return listOf('OVIX_TOURNAMENT_IDS');
  },

  /** Number of matches on a ticket → bonus in percent. */
  getBonusData(): Map<number, number> {
    return readBonusTable(textOf('BET_BONUS_TABLE'));
  },

  /** Places of the jackpot slides among the banners, for `ImageService.getConfigForJackpotBanner`. */
  convertJackpotBannerOrderToken(): JackpotBannerOrder {
    return parseJackpotBannerOrder(textOf('OVIX_JACKPOT_BANNER_ORDER'));
  },
};
