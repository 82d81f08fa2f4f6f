import type {
  BannerEntry,
  BannerImage,
  ImageSets,
} from '../../app/platform/content/banner-image.ts';
import { getRouteTranslations } from '../../app/platform/base/page/route-words.ts';
import { type GameData, games } from '../casino/games.ts';
import { Refusal } from '../server/api.ts';
import { record, text } from '../server/fields.ts';
import type { Operator } from '../operator.ts';
import { picture } from './pictures.ts';

interface Place {
  language: string;
  /** For banners that cover the full width of a desktop page. */
  wide: boolean;
  /** The start page has higher banners than the others. */
  isStart?: boolean;
}

const gameOf = (drawing: string) => games.find((entry) => entry.picture === drawing)?.game;

function entry(drawing: string, more: Partial<BannerEntry['iImage']> = {}): BannerEntry {
  const iImage = { ...picture(drawing), externalLink: null, orderNumber: 0, active: true, ...more };
  return { iImage };
}

/** In display order. The numbers decide which of them stand before the jackpots (`OVIX_JACKPOT_BANNER_ORDER`). */
function numbered(first: number, entries: BannerEntry[]): BannerImage {
  return {
    ImageWithTranslations: entries.map((banner, index) => ({
      ...banner,
      iImage: { ...banner.iImage, orderNumber: first + 10 * index },
    })),
  };
}

const set = (...entries: BannerEntry[]) => numbered(10, entries);
/** A lobby opens with the jackpots. */
const lobbySet = (...entries: BannerEntry[]) => numbered(100, entries);

function drawing(name: string, { language, wide, isStart }: Place): string {
  return `${isStart ? 'home-' : ''}${name}-${language === 'sr' ? 'sr' : 'en'}${wide ? '-wide' : ''}`;
}

const pageOf = (language: string, ...words: string[]) => ({
  externalLink: [
    language,
    ...words.map((word) => getRouteTranslations(language)[word] ?? word),
  ].join('/'),
  target: 'INTERNAL' as const,
});

function banners(place: Place): Record<'derby' | 'race' | 'tables' | 'rush', BannerEntry> {
  const { language } = place;
  return {
    derby: entry(drawing('derby', place), pageOf(language, 'offer', 'top-offer')),
    race: entry(drawing('race', place), pageOf(language, 'tournament', '101')),
    tables: { ...entry(drawing('tables', place)), casinoGame: gameOf('roulette') },
    rush: { ...entry(drawing('rush', place)), casinoGame: gameOf('sky-rush') },
  };
}

/** With these, the strip is full on a betting-shop terminal too, which leaves out the banners for the casino. */
function bettingBanners(language: string): BannerEntry[] {
  const place = { language, wide: false };
  return [
    entry(drawing('live', place), pageOf(language, 'live-offer')),
    entry(drawing('tips', place), pageOf(language, 'offer', 'bonus-offer')),
  ];
}

function imageSets(language: string, kind: string | null, shownGames: GameData[]): ImageSets {
  const { derby, race, tables, rush } = banners({ language, wide: false });
  const page = banners({ language, wide: kind === 'D' });
  const start = banners({ language, wide: kind === 'D', isStart: true });
  const redrawn = (name: string, banner: BannerEntry): BannerEntry => {
    const shape = picture(drawing(name, { language, wide: false }));
    return { ...banner, iImage: { ...banner.iImage, ...shape } };
  };
  // On the phone, lobbies have higher banners than the other pages.
  const lobby = (name: 'race' | 'rush' | 'tables') =>
    kind === 'D' ? page[name] : redrawn(`lobby-${name}`, page[name]);
  return {
    commercial: {},
    home: set(derby, race, rush, tables, ...bettingBanners(language)),
    landingPage: set(start.derby, start.race, start.rush, start.tables),
    right: {
      rightBanner1: set(redrawn('side-race', race)),
      rightBanner2: set(redrawn('side-rush', rush)),
      rightBanner3: set(redrawn('side-tables', tables)),
    },
    casino: lobbySet(lobby('race'), lobby('rush')),
    liveCasino: lobbySet(lobby('tables')),
    virtual: lobbySet(lobby('rush')),
    slotInLobby: set(page.rush),
    liveInLobby: set(page.tables),
    virtualInLobby: set(page.race),
    casinoGame: set(
      ...shownGames.flatMap(({ game, picture }) =>
        picture ? [{ ...entry(picture), casinoGame: game }] : [],
      ),
    ),
  };
}

/** One banner for each further case: other targets, a match, and one that has expired. */
function samples(language: string): BannerEntry[] {
  const plain = drawing('derby', { language, wide: false });
  return [
    entry(plain, { externalLink: 'https://example.com/$lang$/promo', target: 'EXTERNAL' }),
    entry(plain, { externalLink: 'https://example.com/$lang$/promo', target: 'POP_UP' }),
    entry(plain, { matchId: 1, sport: 'S' }),
    entry(plain, { expireDate: 1 }),
  ];
}

export function imagesDomain({ api, lobbyContent }: Operator): void {
  /** Sets that controls have put in place of the usual ones. */
  let replaced: Partial<ImageSets> = {};
  let showsSamples = false;

  /** The banners of each place. */
  api.get('/ovix/images.json', ({ language, query }): ImageSets => {
    /** "M" for phones, "D" for desktops, whose pages have wider banners. */
    const kind = query.get('kind');
    const sets = { ...imageSets(language, kind, lobbyContent.games), ...replaced };
    return showsSamples ? { ...sets, home: set(...samples(language)) } : sets;
  });

  api.control('images', 'set', (body) => {
    const name = text(body, 'set');
    if (!(name in imageSets('en', 'M', games))) throw new Refusal(400, `No set "${name}"`);
    replaced = { ...replaced, [name]: record(record(body)['images']) };
  });
  api.control('images', 'show-commercial', () => {
    replaced['commercial'] = set({ ...entry('sky-rush'), casinoGame: gameOf('sky-rush') });
  });
  api.control('images', 'show-every-kind', () => void (showsSamples = true));
  api.control('images', 'reset', () => {
    replaced = {};
    showsSamples = false;
  });
}
