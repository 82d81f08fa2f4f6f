import { textOf } from '../base/configuration/settings.ts';
import type { CasinoGame } from '../casino/casino-game.ts';

export interface BannerEntry {
  iImage: {
    /** The client loads the picture from `GET /ovix/img/:design/icimage_ID.TYPE`. */
    id: number;
    /** Such as "svg". */
    fileType: string;
    /** May contain "$lang$", which stands for the language. */
    externalLink: string | null;
    /** Where the link opens. `docs/texts.md` explains it. */
    target?: 'EXTERNAL' | 'POP_UP' | 'INTERNAL';
    /** From then on the banner is not shown. Milliseconds since the epoch. */
    expireDate?: number;
    /** The lowest stands first. */
    orderNumber: number;
    /** Not needed: a banner that nobody should see is left out. */
    active: boolean;
    /** Only in `commercial`: the picture leads to this match, whose `sport` is needed as well. */
    matchId?: number;
    sport?: string;
  };
  /** The game to which a banner without a link leads. In the set `casinoGame`, the game whose picture it is. */
  casinoGame?: CasinoGame;
  /** This and the next two: set on slides that the client adds to its own copy of a set. */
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
  /** One picture that covers the start page, at most every twelve hours. */
  commercial: BannerImage;
  /** On top of the offer and of other pages for bets. */
  home: BannerImage;
  /** On the start page. */
  landingPage: BannerImage;
  /** Three pictures beside the pages of a desktop. */
  right: RightBannerImages;
  /** On top of the lobbies for slots, like the next two on top of theirs. */
  casino: BannerImage;
  liveCasino: BannerImage;
  virtual: BannerImage;
  /** Between the rows of games in these lobbies, like the next two in theirs. */
  slotInLobby: BannerImage;
  liveInLobby: BannerImage;
  virtualInLobby: BannerImage;
  /** The pictures of the games. */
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
