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
}

export const games: GameData[] = rows.map(([gid, picture, gameName, provider, ...marks]) => ({
  picture,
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
