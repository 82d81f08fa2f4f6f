import { textOf } from '../base/configuration/settings.ts';
import type { CasinoGame } from '../casino/casino-game.ts';

export interface BannerEntry {
  iImage: {
    id: number;
    fileType: string;
    /** May contain "$lang$", which stands for the language. */
    externalLink: string | null;
    target?: 'EXTERNAL' | 'POP_UP' | 'INTERNAL';
    /** Milliseconds since the epoch. */
    expireDate?: number;
    orderNumber: number;
    active: boolean;
    matchId?: number;
    sport?: string;
  };
  casinoGame?: CasinoGame;
  /** Set on slides that the client adds to its own copy of a set. */
  jackpot?: boolean;
  egtJackpot?: boolean;
  faziJackpot?: boolean;
}

/** The pictures for one place in the client, such as the start-up image or the banners of a lobby. */
export interface BannerImage {
  ImageWithTranslations?: BannerEntry[];
}

export interface RightBannerImages {
  rightBanner1?: BannerImage;
  rightBanner2?: BannerImage;
  rightBanner3?: BannerImage;
}

/** The operator's sets of pictures, one for each place. */
export interface ImageSets {
  commercial: BannerImage;
  home: BannerImage;
  landingPage: BannerImage;
  right: RightBannerImages;
  casino: BannerImage;
  liveCasino: BannerImage;
  virtual: BannerImage;
  slotInLobby: BannerImage;
  liveInLobby: BannerImage;
  virtualInLobby: BannerImage;
  casinoGame: BannerImage;
}

export type JackpotBannerKind = 'EGT' | 'BONUS' | 'FAZI';

export interface JackpotBannerConfig {
  active: boolean;
  orderNumber: number;
}

/** A copy of the set in display order. */
export function sortBanners(set: BannerImage): BannerImage {
  return {
    ...set,
    ImageWithTranslations: set.ImageWithTranslations?.toSorted(
      (one, other) => one.iImage.orderNumber - other.iImage.orderNumber,
    ),
  };
}

/** The path of a picture below the operator's address. Each design of the client has its own folder. */
export function bannerPath({
  id,
  fileType,
}: Pick<BannerEntry['iImage'], 'id' | 'fileType'>): string {
  const folder = textOf('coreDesign');
  return `img/${folder}/icimage_${id}.${fileType.replace('.', '')}`;
}
