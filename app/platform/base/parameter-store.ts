import { GlobalConfig } from './global-config';
import { parseJackpotBannerOrder, readBonusTable } from './parameter-tables';
import type { JackpotBannerOrder } from './parameter-tables';

/** The platform's parameters and the configuration, for code that cannot inject a service. */
export const ParameterStore = {
  /** The value as the platform types it; undefined when the parameter is not configured. */
  getParameterValue(name: string): unknown {
    return GlobalConfig.parameterValueMap[name]?.value;
  },

  getIcParameterValue(key: string): string | undefined {
    return GlobalConfig.icParams[key];
  },

  /** Ids of the tournaments to show. */
  getTournamentIds(): string[] {
    const ids = GlobalConfig.parameterValueMap['OVIX_TOURNAMENT_IDS']?.value;
    return typeof ids === 'string' && ids !== '' ? ids.split('#') : [];
  },

  /** Number of matches on a ticket → bonus in percent. */
  getBonusData(): Map<number, number> {
    return readBonusTable(this.getParameterValue('BET_BONUS_TABLE'));
  },

  /** Places of the jackpot slides among the banners, for `ImageService.getConfigForJackpotBanner`. */
  convertJackpotBannerOrderToken(): JackpotBannerOrder {
    return parseJackpotBannerOrder(this.getParameterValue('OVIX_JACKPOT_BANNER_ORDER'));
  },
};
