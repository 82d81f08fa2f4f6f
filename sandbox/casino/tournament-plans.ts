import type { Localised } from '../server/localised.ts';

export interface TournamentPlan {
  id: string;
  name: Localised;
  /** Name of the drawing. */
  picture?: string;
  /** Pictures of the games that count. */
  games: string[];
  /** 0 when there are no prizes. */
  fundPerRound: number;
  minBet: number;
  /** How many players take part. */
  players: number;
  /** A tournament with 0 rounds has no ranking, so it can have no prizes. It lasts as long as one round. */
  rounds: number;
  roundDays: number;
  /** A tournament returns for ever: it is announced, runs, stays finished, and is announced again. */
  announcedDays: number;
  finishedDays: number;
  /** A day on which it is announced, counted from the first of January 1970. */
  announcedOn: number;
}

/** Of the five that take turns, two are announced, one runs and two are finished on every day. */
const inTurn = (place: number) => ({
  announcedDays: 8,
  finishedDays: 8,
  announcedOn: 4 * place,
});

export const tournamentPlans: TournamentPlan[] = [
  {
    id: '101',
    name: { sr: 'Jesenja trka', en: 'Autumn race' },
    picture: 'tournament-crown',
    games: [
      'burning-sevens',
      'jokers-crown',
      'gem-storm',
      'fruit-line',
      'book-of-orion',
      'thunder-peak',
      'lucky-clover',
      'gate-of-ra',
    ],
    fundPerRound: 500_000,
    minBet: 20,
    players: 24,
    rounds: 4,
    roundDays: 3,
    announcedDays: 0,
    finishedDays: 0,
    announcedOn: 0,
  },
  {
    id: '102',
    name: { sr: 'Gem Storm vikend', en: 'Gem Storm weekend' },
    picture: 'tournament-gems',
    games: ['gem-storm', 'diamond-20'],
    fundPerRound: 150_000,
    minBet: 10,
    players: 12,
    rounds: 3,
    roundDays: 1,
    announcedDays: 4,
    finishedDays: 0,
    // A Monday.
    announcedOn: 4,
  },
  {
    id: '103',
    name: { sr: 'Liga stolova uživo', en: 'Live table league' },
    picture: 'tournament-wheel',
    games: ['roulette', 'baccarat', 'baccarat-salon'],
    fundPerRound: 300_000,
    minBet: 100,
    players: 12,
    rounds: 2,
    roundDays: 14,
    announcedDays: 0,
    finishedDays: 0,
    announcedOn: 9,
  },
  {
    id: '104',
    name: { sr: 'Sky Rush kup', en: 'Sky Rush cup' },
    picture: 'tournament-plane',
    games: ['sky-rush'],
    fundPerRound: 200_000,
    minBet: 10,
    players: 12,
    rounds: 2,
    roundDays: 2,
    ...inTurn(0),
  },
  {
    id: '105',
    name: { sr: 'Parada sedmica', en: 'Parade of sevens' },
    picture: 'tournament-sevens',
    games: ['burning-sevens', 'fruit-line'],
    fundPerRound: 100_000,
    minBet: 20,
    players: 12,
    rounds: 1,
    roundDays: 4,
    ...inTurn(1),
  },
  {
    id: '106',
    name: { sr: 'Veliki ulov', en: 'Big catch derby' },
    picture: 'tournament-fish',
    games: ['big-catch'],
    fundPerRound: 120_000,
    minBet: 10,
    players: 12,
    rounds: 1,
    roundDays: 4,
    ...inTurn(2),
  },
  {
    id: '107',
    name: { sr: 'Dani bakare', en: 'Baccarat days' },
    picture: 'tournament-cards',
    games: ['baccarat', 'baccarat-salon'],
    fundPerRound: 80_000,
    minBet: 200,
    players: 3,
    rounds: 2,
    roundDays: 2,
    ...inTurn(3),
  },
  {
    id: '108',
    name: { sr: 'Trka za džekpot', en: 'Jackpot run' },
    picture: 'tournament-coins',
    games: ['burning-sevens', 'fruit-line', 'thunder-peak', 'jokers-crown'],
    fundPerRound: 1_000_000,
    minBet: 20,
    players: 40,
    rounds: 4,
    roundDays: 1,
    ...inTurn(4),
  },
  {
    id: '109',
    name: { sr: 'Zagrevanje', en: 'Warm-up' },
    games: ['lucky-clover', 'silver-moon', 'thunder-peak'],
    fundPerRound: 0,
    minBet: 10,
    players: 0,
    rounds: 0,
    roundDays: 30,
    announcedDays: 0,
    finishedDays: 0,
    announcedOn: 0,
  },
];
