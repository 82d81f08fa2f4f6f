import type { BannerEntry, BannerImage } from '../../app/platform/start-up/banner-image.ts';
import { games } from '../casino/games.ts';
import { Refusal } from '../server/api.ts';
import { record, text } from '../server/fields.ts';
import type { Operator } from '../operator.ts';
import { picture, type Art } from './pictures.ts';

type Link = Partial<BannerEntry['iImage']>;

function banner(art: Art, link: Link = {}): BannerEntry {
  const iImage = { ...picture(art), externalLink: null, orderNumber: 0, active: true, ...link };
  return { iImage };
}

/** The entries in their display order. */
function set(...entries: BannerEntry[]): BannerImage {
  return {
    ImageWithTranslations: entries.map((entry, index) => ({
      ...entry,
      iImage: { ...entry.iImage, orderNumber: index + 1 },
    })),
  };
}

/** Every place that shows pictures, for one language. */
function imageSets(language: string): Record<string, unknown> {
  const derby = banner(language === 'sr' ? 'derbi' : 'derby', {
    externalLink: language === 'sr' ? 'sr/ponuda/top-offer' : 'en/offer/top-offer',
    target: 'INTERNAL',
  });
  const jackpot = banner('jackpot');
  return {
    commercial: {},
    home: set(derby),
    landingPage: set(derby),
    right: { rightBanner1: set(derby) },
    casino: set(jackpot),
    liveCasino: set(jackpot),
    virtual: set(jackpot),
    slotInLobby: set(jackpot),
    liveInLobby: set(jackpot),
    virtualInLobby: set(jackpot),
    casinoGame: set(
      ...games.map(({ game, picture }) => ({ ...banner(picture), casinoGame: game })),
    ),
  };
}

export function imagesDomain({ api }: Operator): void {
  /** Sets that a control put in place of the usual ones. */
  const replaced: Record<string, unknown> = {};

  api.get('/ovix/images.json', ({ language }) => ({ ...imageSets(language), ...replaced }));

  api.control('images', 'set', (body) => {
    const name = text(body, 'set');
    if (!(name in imageSets('en'))) throw new Refusal(400, `No set "${name}"`);
    replaced[name] = record(record(body)['images']);
  });
  api.control('images', 'reset', () => {
    for (const name of Object.keys(replaced)) delete replaced[name];
  });
}
