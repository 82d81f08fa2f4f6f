import type { CasinoGame } from '../../app/platform/casino/casino-game.ts';
import { text } from '../server/fields.ts';
import type { Operator } from '../operator.ts';

type Mark = 'demo' | 'top' | 'new' | 'tournament' | 'jackpot';
type Row = [gid: number, picture: string, gameName: string, provider: string, ...marks: Mark[]];

const rows: Row[] = [
  [101, 'burning-sevens', 'Burning Sevens', 'NORDREEL', 'demo', 'top', 'jackpot'],
  [102, 'book-of-orion', 'Book of Orion', 'KETTLE', 'demo', 'top'],
  [103, 'fruit-line', 'Fruit Line 40', 'NORDREEL', 'demo', 'jackpot'],
  [104, 'gem-storm', 'Gem Storm', 'PIXELFOX', 'demo', 'tournament'],
  [105, 'thunder-peak', 'Thunder Peak', 'BLUEANVIL', 'demo', 'jackpot', 'new'],
  [106, 'lucky-clover', 'Lucky Clover', 'KETTLE', 'demo'],
  [107, 'mine-field', 'Mine Field', 'PIXELFOX', 'demo', 'new'],
  [108, 'silver-moon', 'Silver Moon', 'BLUEANVIL', 'demo', 'new'],
  [109, 'big-catch', 'Big Catch', 'PIXELFOX', 'demo', 'new'],
  [110, 'jokers-crown', "Joker's Crown", 'NORDREEL', 'demo', 'jackpot', 'new'],
  [111, 'gate-of-ra', 'Gate of Ra', 'BLUEANVIL', 'demo', 'new'],
  [112, 'drop-zone', 'Drop Zone', 'REDCOMET', 'demo', 'new'],
  [113, 'diamond-20', 'Diamond Line 20', 'KETTLE', 'demo', 'new'],
  [114, 'roulette', 'Roulette', 'OAKSTUDIO', 'top'],
  [115, 'blackjack', 'Blackjack', 'OAKSTUDIO', 'new'],
  [116, 'baccarat', 'Baccarat', 'OAKSTUDIO'],
  [118, 'sky-rush', 'Sky Rush', 'REDCOMET', 'demo', 'top'],
  [119, 'blackjack', 'Blackjack Salon', 'VIVO_GAMES'],
];

export interface GameData {
  game: CasinoGame;
  picture: string;
  /** Of the running game: the dark edge, the ground, and the light in its middle. */
  colours: [dark: string, ground: string, light: string];
}

const red: GameData['colours'] = ['#4d0308', '#8c0d12', '#f0491b'];
const coloursOf: Record<string, GameData['colours']> = {
  'book-of-orion': ['#061030', '#12306e', '#3f7de0'],
  'fruit-line': ['#02302b', '#0b6b5c', '#22b08f'],
  'gem-storm': ['#1b0447', '#4a1aa0', '#8b46e0'],
  'thunder-peak': ['#1c0b3f', '#44207f', '#7b46c4'],
  'lucky-clover': ['#06280a', '#1d6b1f', '#58b83a'],
  'mine-field': ['#04222b', '#0e4a5e', '#2f8fae'],
  'silver-moon': ['#050b24', '#1b2f66', '#5b7cc4'],
  'big-catch': ['#05305c', '#0e6ab0', '#4fb9ee'],
  'jokers-crown': ['#2f0636', '#7a1470', '#c93a9e'],
  'gate-of-ra': ['#5a1404', '#b04a0c', '#f5a02a'],
  'diamond-20': ['#060a16', '#1d2a4a', '#5677b8'],
};

export const games: GameData[] = rows.map(([gid, picture, gameName, provider, ...marks]) => ({
  picture,
  colours: coloursOf[picture] ?? red,
  game: {
    gid,
    // This provider's games are tables, which it numbers.
    gameId: provider === 'VIVO_GAMES' ? `VG_${gid}` : picture,
    provider,
    gameName,
    demoAvailable: marks.includes('demo'),
    favorite: marks.includes('top'),
    newGame: marks.includes('new'),
    inTournament: marks.includes('tournament'),
    usedInJackpot: marks.includes('jackpot'),
    type: { value: 'slot' },
  },
}));

export function providersDomain({ api }: Operator): void {
  const disabled = new Set<string>();

  api.get('/ovix/providers.json', () =>
    [...new Set(games.map(({ game }) => game.provider))].filter((code) => !disabled.has(code)),
  );
  api.get(
    '/ovix/casino/games/:gid',
    ({ params }) => games.find(({ game }) => String(game.gid) === params['gid'])?.game ?? null,
  );
  api.control('provider', 'disable', (body) => void disabled.add(text(body, 'code')));
  api.control('provider', 'enable', (body) => void disabled.delete(text(body, 'code')));
}
