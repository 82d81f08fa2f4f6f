import type { ToolbarItem } from '../../app/platform/start-up/toolbar-item.ts';
import { Refusal } from '../server/api.ts';
import { record, text } from '../server/fields.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import type { Operator } from '../operator.ts';

type Slot = Omit<ToolbarItem, 'caption' | 'label'> & { caption: Localised; label?: Localised };

const casino: Slot = {
  type: 'LOBBY',
  caption: { sr: 'Kazino', en: 'Casino' },
  iconId: 'slot-machine',
  params: { LOBBY_CODE: 'SLOTS' },
};
const liveCasino: Slot = {
  type: 'LOBBY',
  caption: { sr: 'Kazino uživo', en: 'Live casino' },
  iconId: 'cards',
  params: { LOBBY_CODE: 'LIVE' },
};
const virtual: Slot = {
  type: 'LOBBY',
  caption: { sr: 'Virtuelne', en: 'Virtual' },
  iconId: 'device-gamepad-2',
  params: { LOBBY_CODE: 'VIRTUAL' },
};
const tournaments: Slot = {
  type: 'TOURNAMENTS',
  caption: { sr: 'Turniri', en: 'Tournaments' },
  iconId: 'tournament',
  params: null,
};
const promotions: Slot = {
  type: 'PROMO_URL',
  caption: { sr: 'Promo blog', en: 'Promo blog' },
  iconId: 'speakerphone',
  params: { PROMO_URL: '/promo-blog' },
};
const virtualGames: Slot = { ...virtual, caption: { sr: 'Virtuelne igre', en: 'Virtual games' } };

/** Slots that clients hide by themselves: a lobby that is not open, a tournament that is not listed. */
const hidden: Slot[] = [
  {
    type: 'LOBBY',
    caption: { sr: 'Poker', en: 'Poker' },
    iconId: 'cards',
    params: { LOBBY_CODE: 'POKER' },
  },
  {
    type: 'TOURNAMENT',
    caption: { sr: 'Letnji turnir', en: 'Summer tournament' },
    iconId: 'trophy',
    params: { TOURNAMENT_ID: '999' },
  },
];

/** Every other type of slot, shown on demand. */
const samples: Slot[] = [
  {
    type: 'GAME',
    caption: { sr: 'Sky Rush', en: 'Sky Rush' },
    iconId: 'rocket',
    params: { GAME_ID: '118', GAME_NAME: 'Sky Rush', GAME_PROVIDER: 'REDCOMET' },
  },
  {
    type: 'TOURNAMENT',
    caption: { sr: 'Jesenja trka', en: 'Autumn race' },
    iconId: 'trophy',
    params: { TOURNAMENT_ID: '101' },
  },
  {
    type: 'LOBBY',
    caption: { sr: 'VIP stolovi', en: 'VIP tables' },
    iconId: 'cards',
    params: { LOBBY_CODE: 'LIVE_VIP' },
  },
  {
    type: 'RESULTS',
    caption: { sr: 'Rezultati', en: 'Results' },
    iconId: 'list-details',
    params: null,
  },
  { type: 'ODDIN', caption: { sr: 'E-sport', en: 'Esports' }, iconId: 'controller', params: null },
  {
    type: 'PARTNER',
    caption: { sr: 'Partner', en: 'Partner' },
    iconId: 'broadcast',
    url: 'https://example.com/',
    params: null,
  },
  { type: 'UNKNOWN', caption: { sr: 'Novo', en: 'New' }, iconId: 'rocket', params: null },
];

const betting: Slot = {
  type: 'BETTING_PREMATCH',
  caption: { sr: 'Klađenje', en: 'Betting' },
  iconId: 'soccer',
  params: null,
};
const liveBetting: Slot = {
  type: 'BETTING_LIVE',
  caption: { sr: 'Uživo', en: 'Live' },
  iconId: 'broadcast',
  params: null,
};

function tile(slot: Slot): Slot {
  return { ...slot, label: slot.caption, imageId: slot.iconId };
}

type Place = 'toolbar' | 'stack' | 'landing';

const initialSlots = (): Record<Place, Slot[]> => ({
  toolbar: [casino, liveCasino, virtual, tournaments, promotions, ...hidden],
  stack: [casino, liveCasino, virtualGames, tournaments],
  landing: [betting, liveBetting, casino, liveCasino, virtualGames, tournaments].map(tile),
});

export function toolbarDomain({ api }: Operator): void {
  let slots = initialSlots();

  api.get('/ovix/toolbar.json', ({ query, language }) => ({
    toolbar: items(slots.toolbar, query.get('language') ?? language),
    stack: items(slots.stack, query.get('language') ?? language),
  }));
  api.get('/ovix/landing-tiles.json', ({ language }) => items(slots.landing, language));

  api.control('toolbar', 'set', (body) => {
    const place = text(body, 'place');
    const given = record(body)['items'];
    if (!(place in slots) || !Array.isArray(given)) {
      throw new Refusal(
        400,
        '"place" is toolbar, stack or landing; "items" are slots with texts by language',
      );
    }
    slots[place as Place] = given as Slot[];
  });
  api.control('toolbar', 'show-every-type', () => {
    for (const place of Object.keys(slots) as Place[]) {
      slots[place] = [...initialSlots()[place], ...samples.map(tile)];
    }
  });
  api.control('toolbar', 'reset', () => void (slots = initialSlots()));
}

function items(slots: Slot[], language: string): ToolbarItem[] {
  return slots.map((slot) => ({
    ...slot,
    caption: inLanguage(slot.caption, language),
    label: slot.label && inLanguage(slot.label, language),
  }));
}
