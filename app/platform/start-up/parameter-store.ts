import { JackpotBannerOrder, parseJackpotBannerOrder } from './banner-image';
import { GlobalConfig } from './global-config';

/** Platform parameters and configuration values, readable without injection. */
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

  /** Number of matches on a ticket → bonus in percent. Configured as "3:5#5:10". */
  getBonusData(): Map<number, number> {
    const table = this.getParameterValue('BET_BONUS_TABLE');
    if (typeof table !== 'string' || table === '') return new Map();
    return new Map(table.split('#').map((row) => row.split(':').map(Number) as [number, number]));
  },

  /** Places of the jackpot slides, for `ImageService.getConfigForJackpotBanner`. */
  convertJackpotBannerOrderToken(): JackpotBannerOrder {
    return parseJackpotBannerOrder(this.getParameterValue('OVIX_JACKPOT_BANNER_ORDER'));
  },
};
