/*
 * Builds the catalogue of casino games from two tables when the module loads, and registers the
 * routes and controls that read and change it. Each table row goes through `describe`, which turns
 * theme, name and marks into the record for clients and the way the game is played; the callers
 * then add symbol and picture. The result, `games`, is computed at once, so the tables and lookups
 * it reads have to stand above it. `mixed` is separate from this: it only reorders a list it is
 * given. The controls write into the entries that `lobbyContent` finds, and use `games` to look up
 * the picture a game began with.
 */
import type { CasinoGame } from '../../app/platform/casino/casino-game.ts';
import { Refusal } from '../server/api.ts';
import { flag, number, optional, text } from '../server/fields.ts';
import type { Operator } from '../operator.ts';
import { type Colours, drawGame } from './game-pictures.ts';
import { baccarat } from './play/baccarat.ts';
import { crash } from './play/crash.ts';
import { drop } from './play/drop.ts';
import { lineSlot } from './play/line-slot.ts';
import type { Play } from './play/play.ts';
import { race } from './play/race.ts';
import { roulette } from './play/roulette.ts';
import { slot } from './play/slot.ts';
import { tournamentPlans } from './tournament-plans.ts';

/**
 * Each mark becomes one flag in `describe`: "demo" sets `demoAvailable`, "top" `favorite`, "new"
 * `newGame` and "jackpot" `usedInJackpot`. The last one has a consequence beyond the badge, as
 * stakes on such a game also feed the operator's own jackpot. There is no mark for tournaments,
 * because that flag follows from the tournament plans.
 */
type Mark = 'demo' | 'top' | 'new' | 'jackpot';

/** What rooms choose their games by. */
export type Theme =
  'fruit' | 'book' | 'gems' | 'adventure' | 'crash' | 'roulette' | 'baccarat' | 'race';

/**
 * Joins the record that clients receive with what only the sandbox needs to draw, sort and play
 * the game.
 */
export interface GameData {
  /**
   * The route for a single game answers with this part alone, and the controls change their badges
   * in it.
   */
  game: CasinoGame;
  /** Name of the drawing. Undefined for a game without a picture. */
  picture?: string;
  /** The drawing itself, when it has no file of its own. */
  drawing?: string;
  /** What the picture shows. */
  symbol: string;
  /**
   * The same array as in `palettes`, shared by the games of that palette, so changing it in place
   * would recolour them all.
   */
  colours: Colours;
  /**
   * Besides the choice of rooms, it decides the default play, whether the id carries a number, and
   * the application in the transactions.
   */
  theme: Theme;
  /**
   * Taken from `ownPlays` by the game's name, or else from `plays` by its theme.
   */
  play: Play;
}

/**
 * With `satisfies`, the values are checked as colours while the keys stay literal. An annotation
 * as a plain record would turn `Palette` into any string, and a misspelt palette in the tables
 * would no longer fail to compile.
 */
const palettes = {
  red: ['#4d0308', '#8c0d12', '#f0491b'],
  blue: ['#061030', '#12306e', '#3f7de0'],
  teal: ['#02302b', '#0b6b5c', '#22b08f'],
  violet: ['#1b0447', '#4a1aa0', '#8b46e0'],
  green: ['#06280a', '#1d6b1f', '#58b83a'],
  night: ['#050b24', '#1b2f66', '#5b7cc4'],
  sea: ['#05305c', '#0e6ab0', '#4fb9ee'],
  pink: ['#2f0636', '#7a1470', '#c93a9e'],
  sand: ['#5a1404', '#b04a0c', '#f5a02a'],
  felt: ['#03170d', '#0b3d22', '#1c6b3f'],
  steel: ['#060a16', '#1d2a4a', '#5677b8'],
} satisfies Record<string, Colours>;
type Palette = keyof typeof palettes;

/** Games with a drawing of their own. */
const drawn: [number, string, string, string, Theme, Palette, ...Mark[]][] = [
  [101, 'burning-sevens', 'Burning Sevens', 'NORDREEL', 'fruit', 'red', 'demo', 'top', 'jackpot'],
  [102, 'book-of-orion', 'Book of Orion', 'KETTLE', 'book', 'blue', 'demo', 'top'],
  [103, 'fruit-line', 'Fruit Line 40', 'NORDREEL', 'fruit', 'teal', 'demo', 'top', 'jackpot'],
  [104, 'gem-storm', 'Gem Storm', 'PIXELFOX', 'gems', 'violet', 'demo', 'top'],
  [
    105,
    'thunder-peak',
    'Thunder Peak',
    'BLUEANVIL',
    'adventure',
    'violet',
    'demo',
    'top',
    'jackpot',
    'new',
  ],
  [106, 'lucky-clover', 'Lucky Clover', 'KETTLE', 'fruit', 'green', 'demo', 'top'],
  [108, 'silver-moon', 'Silver Moon', 'BLUEANVIL', 'adventure', 'night', 'demo', 'new'],
  [109, 'big-catch', 'Big Catch', 'PIXELFOX', 'adventure', 'sea', 'demo', 'new'],
  [110, 'jokers-crown', "Joker's Crown", 'NORDREEL', 'fruit', 'pink', 'demo', 'jackpot', 'new'],
  [111, 'gate-of-ra', 'Gate of Ra', 'BLUEANVIL', 'book', 'sand', 'demo', 'new'],
  [112, 'drop-zone', 'Drop Zone', 'REDCOMET', 'crash', 'violet', 'demo', 'new'],
  [113, 'diamond-20', 'Diamond Line 20', 'KETTLE', 'gems', 'steel', 'demo', 'new'],
  [114, 'roulette', 'Roulette', 'OAKSTUDIO', 'roulette', 'felt', 'top'],
  [116, 'baccarat', 'Baccarat', 'OAKSTUDIO', 'baccarat', 'red', 'new'],
  [118, 'sky-rush', 'Sky Rush', 'REDCOMET', 'crash', 'night', 'demo', 'top'],
  [119, 'baccarat-salon', 'Baccarat Salon', 'VIVO_GAMES', 'baccarat', 'felt'],
];

/** Games whose picture is composed of a symbol, colours and their name. */
const composed: [string, string, string, Theme, Palette, ...Mark[]][] = [
  ['Bell Line 10', 'bell', 'NORDREEL', 'fruit', 'blue', 'demo', 'new'],
  ['Grape Line 5', 'grape', 'NORDREEL', 'fruit', 'green', 'demo'],
  ['Lemon Line 50', 'lemon', 'NORDREEL', 'fruit', 'sea', 'demo'],
  ['Melon Line 100', 'melon', 'NORDREEL', 'fruit', 'sand', 'demo', 'jackpot'],
  ['Cherry Pop', 'cherry', 'TAMBURIN', 'fruit', 'pink', 'demo', 'top', 'new', 'jackpot'],
  ['Šljiva 27', 'plum', 'TAMBURIN', 'fruit', 'violet', 'demo'],
  ['Orange Grove', 'orange', 'VELALIVE', 'fruit', 'teal', 'demo'],
  ['Seven Heaven', 'seven', 'LUMEN7', 'fruit', 'night', 'demo', 'top'],
  ['Hot Star 20', 'star', 'LUMEN7', 'fruit', 'red', 'demo', 'jackpot'],
  ['Golden Bells', 'bell', 'GOLDENOAT', 'fruit', 'sand', 'demo'],
  ['Fruit Market', 'melon', 'GOLDENOAT', 'fruit', 'teal', 'demo'],
  ['Lemonade Stand', 'lemon', 'HONEYBEAR', 'fruit', 'pink', 'demo'],
  ['Very Cherry Christmas', 'cherry', 'HONEYBEAR', 'fruit', 'green', 'demo', 'new'],
  ['Book of Suns', 'sun', 'KETTLE', 'book', 'sand', 'demo', 'jackpot'],
  ['Book of Tides', 'anchor', 'SALTWIND', 'book', 'sea', 'demo'],
  ['Book of Night', 'moon', 'SALTWIND', 'book', 'night', 'demo', 'new'],
  ['Temple of the Sun', 'sun', 'OLDSTONE', 'book', 'red', 'demo'],
  ['Scroll of Fortune', 'coin', 'OLDSTONE', 'book', 'violet', 'demo'],
  ['Diamond Heist', 'gem', 'PIXELFOX', 'gems', 'steel', 'demo'],
  ['Gems & Crowns', 'crown', 'GLASSLAKE', 'gems', 'violet', 'demo', 'jackpot'],
  ['Blue Crystal', 'gem', 'GLASSLAKE', 'gems', 'blue', 'demo'],
  ['Crystal Rain', 'gem', 'GLASSLAKE', 'gems', 'teal', 'demo', 'new'],
  ['Coin Tower', 'coin', 'BRICKHOUSE', 'gems', 'green', 'demo'],
  ['Gold Rush 1849', 'coin', 'BRICKHOUSE', 'adventure', 'sand', 'demo', 'top'],
  ['Royal Ćilibar', 'crown', 'BRICKHOUSE', 'gems', 'sand', 'demo'],
  ['Pirates Cove', 'skull', 'SALTWIND', 'adventure', 'sea', 'demo'],
  ['Dead Calm', 'skull', 'SALTWIND', 'adventure', 'night', 'demo'],
  ['Deep Anchor', 'anchor', 'BLUEANVIL', 'adventure', 'teal', 'demo'],
  ['Wild Horseshoe', 'horseshoe', 'DUSTYROAD', 'adventure', 'sand', 'demo'],
  ['Saloon Nights', 'spade', 'DUSTYROAD', 'adventure', 'red', 'demo', 'new'],
  ['Irish Morning', 'leaf-four', 'GREENHILL', 'adventure', 'green', 'demo', 'jackpot'],
  ['Four Leaves', 'leaf-four', 'GREENHILL', 'fruit', 'teal', 'demo'],
  ['Queen of Hearts', 'heart', 'VELVETROOM', 'adventure', 'pink', 'demo'],
  ['Hearts on Fire', 'heart', 'VELVETROOM', 'fruit', 'red', 'demo', 'new'],
  ['Ace Parade', 'spade', 'VELVETROOM', 'adventure', 'steel', 'demo'],
  ['Moon Mission', 'rocket', 'REDCOMET', 'crash', 'steel', 'demo', 'new'],
  ['Comet Trail', 'rocket', 'REDCOMET', 'crash', 'blue', 'demo'],
  ['Rocket to the Stars', 'rocket', 'NINTHCLOUD', 'crash', 'violet', 'demo'],
  ['Star Climber', 'star', 'NINTHCLOUD', 'crash', 'night', 'demo'],
  ['Lucky Coins', 'coin', 'NINTHCLOUD', 'gems', 'green', 'demo'],
  ['Ruby Road', 'gem', 'IRONDUCK', 'gems', 'red', 'demo'],
  ['Winter Crown', 'crown', 'IRONDUCK', 'adventure', 'blue', 'demo', 'new'],
  ['Gold Roulette', 'coin', 'VELALIVE', 'roulette', 'felt', 'top'],
  ['Spade Room', 'spade', 'VELALIVE', 'baccarat', 'night'],
  ['Hearts Lounge', 'heart', 'VELALIVE', 'baccarat', 'pink', 'new'],
  ['VIP Roulette', 'crown', 'VIVO_GAMES', 'roulette', 'violet'],
  ['Dog Race', 'dog', 'PAWTRACK', 'race', 'green', 'demo', 'top'],
  ['Night Greyhounds', 'dog', 'PAWTRACK', 'race', 'night', 'demo'],
  ['Sunday Derby', 'crown', 'PAWTRACK', 'race', 'sand', 'demo'],
  ['NextSix', 'dog', 'NS7', 'race', 'red', 'demo'],
  ['Egyptian Coins', 'coin', 'EGT', 'fruit', 'blue', 'demo', 'jackpot'],
  ['Magic Win', 'star', 'LIW', 'race', 'pink', 'demo'],
  ['Global Dogs', 'dog', 'GLOBAL_BET', 'race', 'sea', 'demo'],
  ['Elbet Dogs', 'dog', 'ELBET', 'race', 'steel', 'demo'],
  ['Oryx Safari', 'sun', 'ORYX', 'adventure', 'green', 'demo'],
  ['Redstone Keep', 'skull', 'REDSTONE', 'adventure', 'red', 'demo'],
  ['Grapes on Ice', 'grape', 'FAZI', 'fruit', 'blue', 'demo'],
  ['VIP Spade Room', 'spade', 'VELALIVE', 'baccarat', 'violet'],
  ['VIP Baccarat', 'heart', 'VELALIVE', 'baccarat', 'night'],
  ['VIP Gold Roulette', 'coin', 'VELALIVE', 'roulette', 'felt'],
];

const plays: Record<Theme, Play> = {
  fruit: slot,
  book: slot,
  gems: slot,
  adventure: slot,
  baccarat,
  crash,
  race,
  roulette,
};

/** Games that are played otherwise than the others of their theme. */
const ownPlays: Record<string, Play> = {
  'Drop Zone': drop,
  'Fruit Line 40': lineSlot(40),
  'Diamond Line 20': lineSlot(20),
  'Bell Line 10': lineSlot(10),
  'Grape Line 5': lineSlot(5),
  'Lemon Line 50': lineSlot(50),
  'Melon Line 100': lineSlot(100),
  'Hot Star 20': lineSlot(20),
  'Šljiva 27': lineSlot(27),
};

/**
 * Pictures of the games in tournaments that always run. A game keeps its badges, so it has none for a tournament
 * that comes and goes.
 */
const inTournaments = new Set(
  tournamentPlans
    .filter(({ announcedDays, finishedDays }) => announcedDays + finishedDays === 0)
    .flatMap((plan) => plan.games),
);

/**
 * Asks for the theme alone, so that `describe` can call it before the whole entry exists.
 */
export const isLiveTable = ({ theme }: Pick<GameData, 'theme'>): boolean =>
  theme === 'roulette' || theme === 'baccarat';

export type GameApplication = 'slots' | 'live-casino' | 'virtual-games';

/** Under which name the player finds the rounds of a game in his transactions. */
export function applicationOf(data: Pick<GameData, 'theme'>): GameApplication {
  if (isLiveTable(data)) return 'live-casino';
  // Crash games are left over here too, so their rounds stand under "slots".
  return data.theme === 'race' ? 'virtual-games' : 'slots';
}

/** A game that the operator has forgotten to draw. */
const unseen = 'Elbet Dogs';

/** Drawings of their own that show the same as composed ones. */
const symbols: Record<string, string> = {
  'burning-sevens': 'seven',
  'gem-storm': 'gem',
  'diamond-20': 'gem',
  'lucky-clover': 'leaf-four',
  'silver-moon': 'moon',
  'jokers-crown': 'crown',
};

export const games: GameData[] = [
  ...drawn.map(([gid, picture, name, provider, theme, palette, ...marks]) => ({
    ...describe(gid, picture, name, provider, theme, palette, marks),
    picture,
    symbol: symbols[picture] ?? picture,
  })),
  ...composed.map(([name, symbol, provider, theme, palette, ...marks], index) => ({
    ...describe(201 + index, `game-${201 + index}`, name, provider, theme, palette, marks),
    symbol,
    ...(name !== unseen && {
      picture: `game-${201 + index}`,
      drawing: drawGame(name, symbol, palettes[palette]),
    }),
  })),
];

/** Keeps games whose pictures show the same apart, also in two rows. */
export function mixed(ordered: GameData[]): GameData[] {
  // A copy, because `splice` takes games out below and would otherwise empty the caller's list.
  const rest = [...ordered];
  const shown: GameData[] = [];
  // Each pass moves exactly one game from `rest` to `shown`, so the loop ends and no game is lost
  // or doubled.
  while (rest.length > 0) {
    // Holds fewer than two symbols at the beginning, so the first game always stays first.
    const near = shown.slice(-2).map(({ symbol }) => symbol);
    // Takes the earliest game that fits, which keeps the given order as far as possible. Symbols
    // star, star, gem, moon come out as star, gem, moon, star.
    const next = rest.findIndex(({ symbol }) => !near.includes(symbol));
    // When all the remaining games clash, the index is -1 and the first of them is taken anyway.
    // Without `Math.max`, `splice` would count from the end and take the last one. As nothing
    // looks ahead, equal symbols can still meet at the end: gem, moon, star, gem, gem stays as it
    // is.
    shown.push(...rest.splice(Math.max(next, 0), 1));
  }
  return shown;
}

/**
 * Makes what both tables have in common; the symbol is missing from the result because each table
 * finds it differently. `gameId` comes in without the number of a live table.
 */
function describe(
  gid: number,
  gameId: string,
  gameName: string,
  provider: string,
  theme: Theme,
  palette: Palette,
  marks: Mark[],
): Omit<GameData, 'symbol'> {
  // The id of a live table gets its number added, as in "roulette_114", but the tournaments are
  // searched with the plain "roulette". Only races have the type "vg"; live tables and crash games
  // count as "slot" here.
  return {
    theme,
    colours: palettes[palette],
    play: ownPlays[gameName] ?? plays[theme],
    game: {
      gid,
      // Players know live tables by their numbers.
      gameId: isLiveTable({ theme }) ? `${gameId}_${gid}` : gameId,
      provider,
      gameName,
      demoAvailable: marks.includes('demo'),
      favorite: marks.includes('top'),
      newGame: marks.includes('new'),
      inTournament: inTournaments.has(gameId),
      usedInJackpot: marks.includes('jackpot'),
      type: { value: theme === 'race' ? 'vg' : 'slot' },
    },
  };
}

/** What controls can change about a game. */
const changeable = [
  'demoAvailable',
  'favorite',
  'newGame',
  'inTournament',
  'usedInJackpot',
] as const;

/**
 * `disabled` is the operator's own set, not a copy, and the list of makers is filtered anew at
 * each request. A maker switched by the controls below is therefore gone or back with the next
 * answer.
 */
export function providersDomain({
  api,
  disabledProviders: disabled,
  lobbyContent,
}: Operator): void {
  /** The makers whose games can be played now, by the `provider` of their games. */
  api.get('/ovix/providers.json', () =>
    [...new Set(games.map(({ game }) => game.provider))].filter((code) => !disabled.has(code)),
  );
  /** One game by its number, for links that lead straight to it. Null when there is no such game. */
  api.get(
    '/ovix/casino/games/:gid',
    ({ params }) => lobbyContent.find(Number(params['gid']))?.game ?? null,
  );
  // Badges, fun play and picture are switched on and off by the names that they have in the records.
  api.control('game', 'set', (body) => {
    const data = lobbyContent.find(number(body, 'gid'));
    // Refuses before anything is written, so an unknown number changes nothing.
    if (!data) throw new Refusal(404, 'There is no such game');
    // A field that is not sent keeps its value. It has to be `??`, because with `||` a sent
    // `false` could never switch a badge off.
    for (const name of changeable) data.game[name] = optional(flag, body, name) ?? data.game[name];
    const hasPicture = optional(flag, body, 'picture');
    // Without "picture" in the request, the picture stays as it is, whether on or off.
    if (hasPicture === undefined) return;
    // Switching off overwrites the name in `data`, so switching on fetches it from `games` by the
    // number. This needs `data` to be another object than the entry there. A game that has no
    // picture in the catalogue stays without one.
    data.picture = hasPicture
      ? games.find(({ game }) => game.gid === data.game.gid)?.picture
      : undefined;
  });
  // The code has to be spelt as in `provider`, such as "KETTLE". Disabling a maker twice has no
  // further effect, and `void` keeps the set itself from being the handler's result.
  api.control('provider', 'disable', (body) => void disabled.add(text(body, 'code')));
  api.control('provider', 'enable', (body) => void disabled.delete(text(body, 'code')));
}
