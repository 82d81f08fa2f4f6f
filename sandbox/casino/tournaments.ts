import {
  roundStatus,
  type RankingRow,
  type Round,
  type Tournament,
  type TournamentStatus,
} from '../../app/platform/casino/tournament.ts';
import type { Player } from '../account/players.ts';
import type { Operator } from '../operator.ts';
import { Refusal } from '../server/api.ts';
import { number, text } from '../server/fields.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import { seededRandom } from '../server/random.ts';
import { picture } from '../start-up/pictures.ts';
import { games } from './games.ts';
import { tournamentPlans, type TournamentPlan } from './tournament-plans.ts';

const day = 24 * 3_600_000;
/** Everything begins and ends at noon, so that no date depends on the time zone. */
const noon = day / 2;

/** Share of the fund for each place. */
const prizeShares = [0.3, 0.2, 0.12, 0.08, 0.05];
const freeSpins: Localised = { sr: '100 besplatnih spinova', en: '100 free spins' };
const lastPlaceWithSpins = 8;

type RoundTimes = Round['iTournamentRound'];

const order: TournamentStatus[] = ['ACTIVE', 'ANNOUNCE', 'OVER'];

/** When a tournament begins and how its rankings stand follows from the clock. */
class Tournaments {
  private readonly operator: Operator;
  /** Id → start, for the tournaments that a control has moved. */
  private readonly movedStarts = new Map<string, number>();
  /** Start of a round → account number → points, as controls have set them. */
  private readonly givenPoints = new Map<string, Record<string, number>>();

  constructor(operator: Operator) {
    this.operator = operator;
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
    return {
      ...this.describe(plan, language),
      iTournamentRoundData: this.times(plan).map((times) =>
        this.round(plan, times, language, caller?.code),
      ),
      casinoGames: plan.games.flatMap((name) =>
        games
          .filter((entry) => entry.picture === name)
          .flatMap(({ game }) => this.operator.lobbyContent.find(game.gid)?.game ?? []),
      ),
    };
  }

  /** Moves a tournament so that it began `age` ago. A negative age lies ahead. */
  move({ id }: TournamentPlan, age: number): void {
    this.movedStarts.set(id, this.operator.clock.now() - age);
  }

  /** Gives a player points in the round that is running. */
  givePoints(plan: TournamentPlan, { code }: Player, points: number): void {
    const running = this.times(plan).find(({ status }) => status === roundStatus.running);
    if (!running) throw new Refusal(409, 'No round is running');
    const key = keyOf(plan, running);
    this.givenPoints.set(key, { ...this.givenPoints.get(key), [code]: points });
  }

  private describe(plan: TournamentPlan, language: string): Tournament {
    const now = this.operator.clock.now();
    const start = this.startOf(plan);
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

  private startOf(plan: TournamentPlan): number {
    const moved = this.movedStarts.get(plan.id);
    if (moved !== undefined) return moved;
    const { announcedDays, finishedDays, announcedOn } = plan;
    const cycle = (announcedDays + finishedDays) * day + lengthOf(plan);
    const first = announcedOn * day + noon;
    const cycles = Math.floor((this.operator.clock.now() - first) / cycle);
    return first + cycles * cycle + announcedDays * day;
  }

  private times(plan: TournamentPlan): RoundTimes[] {
    const now = this.operator.clock.now();
    const { notStarted, running, over } = roundStatus;
    return Array.from({ length: plan.rounds }, (_, index) => {
      const startDateTime = this.startOf(plan) + index * plan.roundDays * day;
      const endDateTime = startDateTime + plan.roundDays * day;
      const status = now < startDateTime ? notStarted : now < endDateTime ? running : over;
      return { roundNumber: index + 1, status, startDateTime, endDateTime };
    });
  }

  private round(plan: TournamentPlan, times: RoundTimes, language: string, caller = ''): Round {
    const ranking = this.ranking(plan, times).map((entry, index) => ({
      ...entry,
      position: index + 1,
    }));
    return {
      iTournamentRound: times,
      iTournamentRangList: ranking.map(({ code, position, points }): RankingRow => {
        const shown = code === caller ? code : `${code.slice(0, 4)}***`;
        const giftName = prize(plan, position, language);
        return { position, displayUserCode: shown, displayName: shown, points, giftName };
      }),
      iUserTournamentRank: ranking.find(({ code }) => code === caller),
    };
  }

  /** The best comes first. */
  private ranking(plan: TournamentPlan, times: RoundTimes): { code: string; points: number }[] {
    const { startDateTime, endDateTime } = times;
    const elapsed = (this.operator.clock.now() - startDateTime) / (endDateTime - startDateTime);
    const progress = Math.max(0, Math.min(elapsed, 1));
    const random = seededRandom(Number(plan.id) * 31 + Math.floor(startDateTime / day));
    const points: Record<string, number> = {};
    for (let place = 0; place < plan.players; place++) {
      const code = String(7_000_000 + Math.floor(random() * 100_000));
      points[code] = Math.round((20_000 * progress ** (0.8 + random() / 2)) / (1 + place / 8));
    }
    const demo = this.operator.accounts.players.find('demo');
    if (demo && plan === tournamentPlans[0]) points[demo.code] = Math.round(13_400 * progress);
    return Object.entries({ ...points, ...this.givenPoints.get(keyOf(plan, times)) })
      .map(([code, points]) => ({ code, points }))
      .filter(({ points }) => points > 0)
      .sort((one, other) => other.points - one.points);
  }
}

const lengthOf = ({ rounds, roundDays }: TournamentPlan): number =>
  Math.max(rounds, 1) * roundDays * day;

const keyOf = ({ id }: TournamentPlan, { startDateTime }: RoundTimes): string =>
  `${id} ${startDateTime}`;

function prize({ fundPerRound }: TournamentPlan, position: number, language: string) {
  const share = prizeShares[position - 1];
  if (share) return `${Math.round(fundPerRound * share).toLocaleString('de')}\u00a0RSD`;
  return position <= lastPlaceWithSpins ? inLanguage(freeSpins, language) : undefined;
}

function findPlan(id: string | null): TournamentPlan {
  const plan = tournamentPlans.find((one) => one.id === id);
  if (!plan) throw new Refusal(404, 'There is no such tournament');
  return plan;
}

export function tournamentsDomain(operator: Operator): void {
  const { api, accounts } = operator;
  const tournaments = new Tournaments(operator);

  /** All tournaments, without their rounds. */
  api.get('/ovix/tournaments.json', ({ language }) => tournaments.list(language));
  /** A tournament with its rounds. A player also finds his own place. */
  api.get('/ovix/tournament.json', (call) => {
    const caller = call.headers.authorization ? accounts.players.caller(call) : null;
    return tournaments.withRounds(findPlan(call.query.get('tournamentId')), call.language, caller);
  });

  api.control('tournament', 'set-state', (body) => {
    const plan = findPlan(text(body, 'id'));
    const ages: Record<string, number> = { ANNOUNCE: -2 * day, ACTIVE: 0, OVER: lengthOf(plan) };
    const age = ages[text(body, 'state')];
    if (age === undefined) throw new Refusal(400, '"state" is ANNOUNCE, ACTIVE or OVER');
    tournaments.move(plan, age);
  });
  api.control('tournament', 'start-round', (body) => {
    const plan = findPlan(text(body, 'id'));
    tournaments.move(plan, (number(body, 'round') - 1) * plan.roundDays * day);
  });
  api.control('tournament', 'end-round', (body) => {
    const plan = findPlan(text(body, 'id'));
    tournaments.move(plan, number(body, 'round') * plan.roundDays * day);
  });
  api.control('tournament', 'set-points', (body) => {
    const player = accounts.players.named(text(body, 'player'));
    tournaments.givePoints(findPlan(text(body, 'id')), player, number(body, 'points'));
  });
}
