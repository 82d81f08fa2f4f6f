import { competitions } from '../offer/competitions.ts';
import type { Fixture } from '../offer/fixtures.ts';
import type { Operator } from '../operator.ts';
import { Refusal } from '../server/api.ts';
import { flag, list, number, optional, text } from '../server/fields.ts';
import { setScore } from './course.ts';
import type { MatchOdds } from './match-odds.ts';

type OddPlace = [tipType: number, specialValue: string | undefined];

/** Codes of matches that are started by hand. All codes of the calendar are lower. */
const firstOwnCode = 99_000;

/** Controls for the running matches, their odds and the feed. A match is named by its code. */
export function liveControls(operator: Operator): void {
  startsAndEnds(operator);
  courseControls(operator);
  oddControls(operator);
  feedControls(operator);
}

function startsAndEnds({ api, clock, live: offer, offer: prematch }: Operator): void {
  let nextCode = firstOwnCode;
  const newMatch = (body: unknown): Fixture => {
    const known = prematch.findById(optional(number, body, 'match') ?? 0);
    if (known) return { ...known.fixture, kickOffTime: clock.now() };
    const sport = optional(text, body, 'sport') ?? 'S';
    const league = optional(text, body, 'league');
    const competition = competitions.find(
      ({ sport: ofSport, name }) =>
        ofSport === sport && (!league || Object.values(name).includes(league)),
    );
    if (!competition) throw new Refusal(400, `No league ${league ?? ''} of the sport ${sport}`);
    const teams = { home: text(body, 'home'), away: text(body, 'away') };
    const matchCode = nextCode++;
    return { id: matchCode, matchCode, competition, ...teams, kickOffTime: clock.now() };
  };
  /** Starts and ends matches in one message, and returns the codes of the new ones. */
  const replace = (started: unknown[], ended: unknown[]) => {
    const matches = started.map(newMatch);
    offer.replace(matches, ended.map(Number));
    return matches.map(({ matchCode }) => matchCode);
  };

  api.control('live', 'start-match', (body) => ({ code: replace([body], [])[0] }));
  api.control('live', 'end-match', (body) => void replace([], [number(body, 'code')]));
  api.control('live', 'send-headers', (body) => ({
    codes: replace(optional(list, body, 'start') ?? [], optional(list, body, 'end') ?? []),
  }));
}

function courseControls({ api, live: offer }: Operator): void {
  api.control('live', 'set-status', (body) =>
    offer.change(number(body, 'code'), (match) => {
      match.status = text(body, 'status');
    }),
  );
  api.control('live', 'set-flags', (body) =>
    offer.change(number(body, 'code'), (match) => {
      match.showInLive = optional(flag, body, 'showInLive') ?? match.showInLive;
      match.bettingAllowed = optional(flag, body, 'bettingAllowed') ?? match.bettingAllowed;
    }),
  );
  api.control('live', 'set-score', (body) =>
    offer.change(number(body, 'code'), ({ play }) =>
      setScore(
        play,
        optional(text, body, 'key') ?? 'CURRENT_SCORE',
        number(body, 'home'),
        number(body, 'away'),
      ),
    ),
  );
  api.control('live', 'set-phase', (body) =>
    offer.change(number(body, 'code'), ({ play: { results } }) => {
      results.phase = text(body, 'phase');
      results.currentMinute = optional(number, body, 'minute');
    }),
  );
  api.control('live', 'set-server', (body) =>
    offer.change(number(body, 'code'), ({ play: { results } }) => {
      results.servingPlayer = optional(text, body, 'side') === 'AWAY' ? 'AWAY' : 'HOME';
    }),
  );
  api.control('live', 'drop-results', (body) =>
    offer.change(number(body, 'code'), (match) => (match.hasResults = false)),
  );
}

function oddControls({ api, live: offer }: Operator): void {
  const changeOdd = (
    verb: string,
    change: (odds: MatchOdds, place: OddPlace, odd?: number) => void,
  ) =>
    api.control('live', verb, (body) => {
      const place: OddPlace = [number(body, 'tipType'), optional(text, body, 'specialValue')];
      const odd = optional(number, body, 'odd');
      offer.change(number(body, 'code'), ({ odds }) => change(odds, place, odd));
    });
  changeOdd('set-odd', (odds, place, odd = 0) => odds.hold(...place, odd));
  changeOdd('close-odd', (odds, place) => odds.hold(...place, -odds.openOdd(...place)));
  changeOdd('open-odd', (odds, place) => odds.letGo(...place));
  api.control('live', 'drop-odds', (body) =>
    offer.change(number(body, 'code'), (match) => (match.hasOdds = false)),
  );
}

function feedControls({ api, live: offer }: Operator): void {
  api.control('live', 'set-round', (body) => offer.setRound(number(body, 'number')));
  api.control('live', 'send-reload', () => offer.announce({ reload: true }));
  api.control('live', 'skip-message', () => offer.loseNextMessage());
  api.control('live', 'freeze', () => offer.freeze(true));
  api.control('live', 'run', () => offer.freeze(false));
}
