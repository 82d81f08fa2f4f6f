/*
 * Runs the casino's recurring tournaments: it works out from the clock which of them are
 * announced, running or over, ranks the players of each round and pays the prizes of ended rounds.
 * Little is stored. A start comes from the plan or from a control, the rounds follow from the
 * start, and a ranking is put together anew whenever it is needed. Plan and start of a round form
 * the key under which given points and paid rounds are kept. A timer and requests for a single
 * tournament trigger the payment, and a database table keeps it from happening twice.
 */
import {
  roundStatus,
  type RankingRow,
  type Round,
  type Tournament,
  type TournamentStatus,
} from '../../app/platform/casino/tournament.ts';
import { toHundredths } from '../account/balances.ts';
import type { Player } from '../account/players.ts';
import type { Operator } from '../operator.ts';
import { Refusal } from '../server/api.ts';
import { number, text } from '../server/fields.ts';
import { inLanguage } from '../server/localised.ts';
import { seededRandom } from '../server/random.ts';
import { picture } from '../start-up/pictures.ts';
import { type GameData, games } from './games.ts';
import { tournamentPlans, type TournamentPlan } from './tournament-plans.ts';
import { type Score, scoreOf } from './tournament-points.ts';
import { prizeNews, prizeOf, prizeShares } from './tournament-prizes.ts';

const day = 24 * 3_600_000;
/** Everything begins and ends at noon, so that no date depends on the time zone. */
const noon = day / 2;

/** After a longer rest than this, the operator pays no prizes of rounds that ended meanwhile. */
const longestRest = 60 * day;

type RoundTimes = Round['iTournamentRound'];

/**
 * The position in this array is the sort rank in `list`.
 */
const order: TournamentStatus[] = ['ACTIVE', 'ANNOUNCE', 'OVER'];

/** When a tournament begins and how its rankings stand follows from the clock. */
class Tournaments {
  private readonly operator: Operator;
  /** Id → start, for the tournaments that a control has moved. */
  private readonly movedStarts = new Map<string, number>();
  /** Start of a round → account number → points, as controls have set them. */
  private readonly givenPoints = new Map<string, Record<string, number>>();
  /** Rounds whose prizes are paid. The database knows them too, for the time after a restart. */
  private readonly closed = new Set<string>();

  constructor(operator: Operator) {
    this.operator = operator;
    // One row for each paid round, holding the text of `keyOf`. `payPrizes` relies on the primary
    // key to notice a round that was paid before.
    operator.database.exec(
      'CREATE TABLE IF NOT EXISTS closed_tournament_rounds (round TEXT PRIMARY KEY) STRICT',
    );
  }

  list(language: string): Tournament[] {
    return tournamentPlans
      .map((plan) => this.describe(plan, language))
      .sort(
        (one, other) =>
          order.indexOf(one.status) - order.indexOf(other.status) ||
          // Of the finished ones, the last comes first.
          (one.endDateTime - other.endDateTime) * (one.status === 'OVER' ? -1 : 1),
      );
  }

  withRounds(plan: TournamentPlan, language: string, caller: Player | null): Tournament {
    // Whoever sees that a round is over has his prize.
    this.closeRounds();
    return {
      ...this.describe(plan, language),
      iTournamentRoundData: this.times(plan).map((times) => this.round(plan, times, caller?.code)),
      casinoGames: gamesOf(plan).flatMap(
        ({ game }) => this.operator.lobbyContent.find(game.gid)?.game ?? [],
      ),
    };
  }

  /** Moves a tournament so that it began `age` ago. A negative age lies ahead. */
  move({ id }: TournamentPlan, age: number): void {
    // From now on the tournament no longer returns, as `startOf` hands out this moment unchanged.
    // Its rounds get new keys with the new start, so points given before do not follow them.
    this.movedStarts.set(id, this.operator.clock.now() - age);
  }

  /** Gives a player points in the round that is running. */
  givePoints(plan: TournamentPlan, { code }: Player, points: number): void {
    const running = this.times(plan).find(({ status }) => status === roundStatus.running);
    // A plan with 0 rounds, such as 109, ends here too.
    if (!running) throw new Refusal(409, 'No round is running');
    const key = keyOf(plan, running);
    // Replaces the earlier points of this player and keeps those of the others. With 0 points he
    // drops out of the ranking, even if he has played.
    this.givenPoints.set(key, { ...this.givenPoints.get(key), [code]: points });
  }

  /** Pays the prizes of the rounds that have ended since the last time. */
  closeRounds(): void {
    for (const plan of tournamentPlans) {
      // Before a start that a control has chosen, the tournament did not run.
      const since = this.movedStarts.get(plan.id) ?? this.operator.clock.now() - longestRest;
      // Goes back one cycle at a time. Tournament 104 has a cycle of 8 + 4 + 8 = 20 days, so three
      // or four starts are looked at. For a moved tournament `since` equals the start, so the loop
      // runs once.
      for (let start = this.startOf(plan); start >= since; start -= cycleOf(plan)) {
        for (const times of this.times(plan, start)) {
          const key = keyOf(plan, times);
          if (times.status !== roundStatus.over || this.closed.has(key)) continue;
          this.payPrizes(plan, times);
          // Marked only after the payment, so that a round whose payment throws is tried again at
          // the next call.
          this.closed.add(key);
        }
      }
    }
  }

  private payPrizes(plan: TournamentPlan, times: RoundTimes): void {
    const { accounts, database } = this.operator;
    const winners = accounts.ledger.settle((book) => {
      const { changes } = database
        .prepare('INSERT OR IGNORE INTO closed_tournament_rounds VALUES (?)')
        .run(keyOf(plan, times));
      // No row was added, so the round has been paid already, for example before a restart that
      // emptied `closed`.
      if (changes === 0) return [];
      return this.ranking(plan, times).flatMap(({ code }, index) => {
        // Places count the whole ranking, so a prize that falls to an invented player is not
        // passed on to the next real one. With a fund of 500,000, place 1 gets 200,000 and place 5
        // gets 40,000; from place 6 on the amount is undefined.
        const amount = prizeOf(plan, index + 1);
        // The other names on the table are invented.
        const player = amount && accounts.players.withCode(code)?.uuid;
        if (!player) return [];
        const details = { applicationName: plan.name['sr'], place: index + 1 };
        book({ player, account: 'cash', amount: toHundredths(amount), type: 'BON', details });
        return [{ player, place: index + 1, amount }];
      });
    });
    // The news waits until `settle` has returned, so that a settlement that throws announces
    // nothing.
    for (const { player, place, amount } of winners) {
      accounts.notify(player, prizeNews(plan, times.roundNumber, place, amount));
    }
  }

  private describe(plan: TournamentPlan, language: string): Tournament {
    const now = this.operator.clock.now();
    const start = this.startOf(plan);
    // At exactly this moment the status is already OVER. The control that finishes a tournament
    // depends on it, as it puts the end at the current time.
    const end = start + lengthOf(plan);
    const image = plan.picture ? picture(plan.picture) : undefined;
    return {
      status: now < start ? 'ANNOUNCE' : now < end ? 'ACTIVE' : 'OVER',
      translatedName: inLanguage(plan.name, language),
      endDateTime: end,
      imageFileType: image?.fileType ?? '',
      numOfFeaturedWinners: prizeShares.length,
      iTournament: {
        id: plan.id,
        imageId: image?.id,
        startDateTime: start,
        fundPerRound: plan.fundPerRound,
        ccy: 'din',
        minBet: plan.minBet,
        maxRounds: Math.max(plan.rounds, 1),
        externalRulesURL: '/tournament-rules',
      },
    };
  }

  /**
   * The start within the present cycle, which may still lie ahead. A cycle consists of the
   * announced days, the rounds and the finished days, in this order. For tournament 104 at noon of
   * day 45, 45 / 20 gives 2 whole cycles: the present one began on day 40, and the start is day
   * 48.
   */
  private startOf(plan: TournamentPlan): number {
    const moved = this.movedStarts.get(plan.id);
    if (moved !== undefined) return moved;
    const { announcedDays, announcedOn } = plan;
    const cycle = cycleOf(plan);
    const first = announcedOn * day + noon;
    const cycles = Math.floor((this.operator.clock.now() - first) / cycle);
    return first + cycles * cycle + announcedDays * day;
  }

  /**
   * Rounds follow each other without a gap: those of plan 101 begin 0, 3, 6 and 9 days after the
   * start. A plan with 0 rounds yields an empty list, and so neither a ranking nor prizes.
   * `closeRounds` passes earlier starts to get the rounds of past cycles.
   */
  private times(plan: TournamentPlan, start = this.startOf(plan)): RoundTimes[] {
    const now = this.operator.clock.now();
    const { notStarted, running, over } = roundStatus;
    return Array.from({ length: plan.rounds }, (_, index) => {
      const startDateTime = start + index * plan.roundDays * day;
      const endDateTime = startDateTime + plan.roundDays * day;
      const status = now < startDateTime ? notStarted : now < endDateTime ? running : over;
      return { roundNumber: index + 1, status, startDateTime, endDateTime };
    });
  }

  private round(plan: TournamentPlan, times: RoundTimes, caller = ''): Round {
    // Positions are numbered after sorting, so equal points still lead to different places and
    // prizes.
    const ranking = this.ranking(plan, times).map((entry, index) => ({
      ...entry,
      position: index + 1,
    }));
    return {
      iTournamentRound: times,
      iTournamentRangList: ranking.map(({ code, position, points }): RankingRow => {
        // Other players see only the first four characters of an account number: 7012345 becomes
        // 7012***.
        const shown = code === caller ? code : `${code.slice(0, 4)}***`;
        const prize = prizeOf(plan, position);
        const giftName = prize ? `${prize.toLocaleString('de')}\u00a0RSD` : undefined;
        return { position, displayUserCode: shown, displayName: shown, points, giftName };
      }),
      iUserTournamentRank: ranking.find(({ code }) => code === caller),
    };
  }

  /** The best comes first. */
  private ranking(plan: TournamentPlan, times: RoundTimes): Score[] {
    const given = Object.entries(this.givenPoints.get(keyOf(plan, times)) ?? {});
    // The order matters, because the Map below keeps the last score of each account number: played
    // points replace invented ones, and given points replace both. Their `since` of 0 also puts
    // given points ahead in a tie.
    const scores = [
      ...this.inventedScores(plan, times),
      ...this.playedScores(plan, times),
      ...given.map(([code, points]) => ({ code, points, since: 0 })),
    ];
    // Points that a control has given replace the others.
    return [...new Map(scores.map((score) => [score.code, score])).values()]
      .filter(({ points }) => points > 0)
      .sort((one, other) => other.points - one.points || one.since - other.since);
  }

  /** Of players who keep the real ones company. */
  private inventedScores(plan: TournamentPlan, times: RoundTimes): Score[] {
    const { startDateTime, endDateTime } = times;
    const elapsed = (this.operator.clock.now() - startDateTime) / (endDateTime - startDateTime);
    // Stays at 1 after the end, so invented points stand still once prizes are due. Before the
    // start it is 0, which gives 0 points, and `ranking` drops those.
    const progress = Math.max(0, Math.min(elapsed, 1));
    // The seed depends only on the plan and the day of the start, so each call invents the same
    // players and only `progress` moves their points. Two numbers are drawn per player, first for
    // the code and then for the curve; an extra draw would change the whole table.
    const random = seededRandom(Number(plan.id) * 31 + Math.floor(startDateTime / day));
    // At the end of a round, place 0 has 400 points, place 1 has 400 / 1.125, rounded to 356, and
    // place 8 has 200.
    return Array.from({ length: plan.players }, (_, place) => ({
      code: String(7_000_000 + Math.floor(random() * 100_000)),
      points: Math.round((400 * progress ** (0.8 + random() / 2)) / (1 + place / 8)),
      since: startDateTime,
    }));
  }

  private playedScores(plan: TournamentPlan, times: RoundTimes): Score[] {
    const { ledger, players } = this.operator.accounts;
    // The ledger is matched by the name of the game, whereas a plan lists pictures, so `gamesOf`
    // has to translate.
    const names = new Set(gamesOf(plan).map(({ game }) => game.gameName));
    const counted = ledger
      .playedRounds(times.startDateTime, times.endDateTime)
      .filter(({ game, stake }) => names.has(game) && stake >= toHundredths(plan.minBet));
    return [...Map.groupBy(counted, ({ player }) => player)].map(([player, rounds]) =>
      scoreOf(players.get(player).code, rounds),
    );
  }
}

/**
 * Keeps the order of the plan. A picture that no game has adds nothing, and one that several games
 * share adds them all.
 */
const gamesOf = (plan: TournamentPlan): GameData[] =>
  plan.games.flatMap((name) => games.filter(({ picture }) => picture === name));

/**
 * Without rounds it still lasts as long as one: plan 109 runs for 1 × 30 days.
 */
const lengthOf = ({ rounds, roundDays }: TournamentPlan): number =>
  Math.max(rounds, 1) * roundDays * day;

/** From one start of a tournament to the next one. */
const cycleOf = (plan: TournamentPlan): number =>
  (plan.announcedDays + plan.finishedDays) * day + lengthOf(plan);

/**
 * Contains the start instead of the round number, so that the rounds of each return are paid
 * separately.
 */
const keyOf = ({ id }: TournamentPlan, { startDateTime }: RoundTimes): string =>
  `${id} ${startDateTime}`;

/**
 * A missing id arrives as null and is refused like an unknown one.
 */
function findPlan(id: string | null): TournamentPlan {
  const plan = tournamentPlans.find((one) => one.id === id);
  if (!plan) throw new Refusal(404, 'There is no such tournament');
  return plan;
}

export function tournamentsDomain(operator: Operator): void {
  const { api, accounts } = operator;
  const tournaments = new Tournaments(operator);
  // Pays the prizes even when nobody opens a tournament.
  operator.every(1000, () => tournaments.closeRounds());

  /** All tournaments, without their rounds. */
  api.get('/ovix/tournaments.json', ({ language }) => tournaments.list(language));
  /** A tournament with its rounds. A player also finds his own place. */
  api.get('/ovix/tournament.json', (call) => {
    const caller = call.headers.authorization ? accounts.players.caller(call) : null;
    return tournaments.withRounds(findPlan(call.query.get('tournamentId')), call.language, caller);
  });

  api.control('tournament', 'set-state', (body) => {
    const plan = findPlan(text(body, 'id'));
    // How long ago the tournament shall have begun: ANNOUNCE puts the start two days ahead, ACTIVE
    // puts it at this moment, and OVER puts the end there.
    const ages: Record<string, number> = { ANNOUNCE: -2 * day, ACTIVE: 0, OVER: lengthOf(plan) };
    const age = ages[text(body, 'state')];
    // ACTIVE has the age 0, so a plain test for a falsy value would refuse it.
    if (age === undefined) throw new Refusal(400, '"state" is ANNOUNCE, ACTIVE or OVER');
    tournaments.move(plan, age);
  });
  api.control('tournament', 'start-round', (body) => {
    const plan = findPlan(text(body, 'id'));
    // Round 3 with rounds of 3 days needs an age of (3 - 1) × 3 = 6 days to begin right now.
    tournaments.move(plan, (number(body, 'round') - 1) * plan.roundDays * day);
  });
  api.control('tournament', 'end-round', (body) => {
    const plan = findPlan(text(body, 'id'));
    // Here round 3 needs 3 × 3 = 9 days, so that it ends now; a fourth round, if the plan has one,
    // begins at once.
    tournaments.move(plan, number(body, 'round') * plan.roundDays * day);
  });
  api.control('tournament', 'set-points', (body) => {
    const player = accounts.players.named(text(body, 'player'));
    tournaments.givePoints(findPlan(text(body, 'id')), player, number(body, 'points'));
  });
}
