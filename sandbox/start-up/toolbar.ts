import type { ToolbarItem, ToolbarParams } from '../../app/platform/start-up/toolbar-item.ts';
import { translatePath } from '../../app/platform/base/page/route-words.ts';
import { Refusal } from '../server/api.ts';
import { record, text } from '../server/fields.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import type { Operator } from '../operator.ts';
import { tilePicture } from './pictures.ts';

type Slot = Omit<ToolbarItem, 'caption'> & { caption: Localised };

const slot = (
  type: string,
  iconId: string,
  sr: string,
  en: string,
  params: ToolbarParams | null = null,
): Slot => ({ type, iconId, caption: { sr, en }, params });

const casino = slot('LOBBY', 'slot-machine', 'Kazino', 'Casino', { LOBBY_CODE: 'SLOTS' });
const liveCasino = slot('LOBBY', 'cards', 'Kazino uživo', 'Live casino', { LOBBY_CODE: 'LIVE' });
const virtual = slot('LOBBY', 'device-gamepad-2', 'Virtuelne', 'Virtual', {
  LOBBY_CODE: 'VIRTUAL',
});
const virtualGames = { ...virtual, caption: { sr: 'Virtuelne igre', en: 'Virtual games' } };
const skyRush = slot('GAME', 'rocket', 'Sky Rush', 'Sky Rush', {
  GAME_ID: '118',
  GAME_NAME: 'Sky Rush',
  GAME_PROVIDER: 'REDCOMET',
});
const results = slot('RESULTS', 'list-details', 'Rezultati', 'Results');
const tournaments = slot('TOURNAMENTS', 'tournament', 'Turniri', 'Tournaments');

/** Slots that clients must hide: their lobby is not open, or their tournament is not listed. */
const hidden = [
  slot('LOBBY', 'cards', 'Poker', 'Poker', { LOBBY_CODE: 'POKER' }),
  slot('TOURNAMENT', 'trophy', 'Letnji turnir', 'Summer tournament', { TOURNAMENT_ID: '999' }),
];

/** One slot of every other type. A control adds them. */
const samples: Slot[] = [
  skyRush,
  slot('TOURNAMENT', 'trophy', 'Jesenja trka', 'Autumn race', { TOURNAMENT_ID: '101' }),
  slot('LOBBY', 'cards', 'VIP stolovi', 'VIP tables', { LOBBY_CODE: 'LIVE_VIP' }),
  results,
  slot('ODDIN', 'controller', 'E-sport', 'Esports'),
  { ...slot('PARTNER', 'broadcast', 'Partner', 'Partner'), url: 'https://example.com/' },
  slot('UNKNOWN', 'rocket', 'Novo', 'New'),
];

type Place = 'toolbar' | 'stack' | 'landing';

const initialSlots = (): Record<Place, Slot[]> => ({
  toolbar: [
    casino,
    liveCasino,
    virtual,
    tournaments,
    slot('PROMO_URL', 'speakerphone', 'Promo blog', 'Promo blog', { PROMO_URL: '/blog' }),
    ...hidden,
  ],
  stack: [casino, liveCasino, virtualGames, tournaments],
  landing: [
    slot('BETTING_PREMATCH', 'soccer', 'Klađenje', 'Betting'),
    slot('BETTING_LIVE', 'broadcast', 'Uživo', 'Live'),
    { ...slot('PAGE', 'trophy', 'Top mečevi', 'Top matches'), url: 'en/offer/top-offer' },
    casino,
    liveCasino,
    skyRush,
    virtualGames,
    tournaments,
    results,
  ],
});

export function toolbarDomain({ api }: Operator): void {
  let slots = initialSlots();

  const items = (place: Place, language: string): ToolbarItem[] =>
    slots[place].map((item) => ({
      ...item,
      caption: inLanguage(item.caption, language),
      url: item.url?.startsWith('en/') ? translatePath(item.url, language) : item.url,
    }));

  /** The slots of the toolbar and of the side menu. */
  api.get('/ovix/toolbar.json', ({ query, language }) => ({
    toolbar: items('toolbar', query.get('language') ?? language),
    stack: items('stack', query.get('language') ?? language),
  }));
  /** The tiles of the landing page. */
  api.get('/ovix/landing-tiles.json', ({ query, language }): ToolbarItem[] => {
    /** "MOBILE" or "DESKTOP". */
    const viewType = query.get('viewType');
    return items('landing', language).map((item) => ({
      ...item,
      label: item.caption,
      imageId: viewType === 'DESKTOP' ? tilePicture(item.iconId, language) : item.iconId,
    }));
  });

  api.control('toolbar', 'set', (body) => {
    const place = text(body, 'place');
    const given = record(body)['items'];
    if (!(place in slots) || !Array.isArray(given)) {
      throw new Refusal(400, '"place" is toolbar, stack or landing, "items" a list of slots');
    }
    slots[place as Place] = given.map(checkSlot);
  });
  api.control('toolbar', 'show-every-type', () => {
    for (const place of Object.keys(slots) as Place[]) slots[place].push(...samples);
  });
  api.control('toolbar', 'reset', () => void (slots = initialSlots()));
}

function checkSlot(given: unknown): Slot {
  const { caption, params, url } = record(given);
  return {
    type: text(given, 'type'),
    iconId: text(given, 'iconId'),
    caption: { sr: text(caption, 'sr'), en: text(caption, 'en') },
    url: typeof url === 'string' ? url : undefined,
    params: params ?? null,
  };
}
