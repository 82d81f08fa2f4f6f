import type { BetPage, BetPages } from '../../app/platform/offer/definitions.ts';
import type { Operator } from '../operator.ts';
import { Refusal } from '../server/api.ts';
import { list, number, optional, text } from '../server/fields.ts';
import type { OfferedMatch } from './offered-match.ts';
import { allLeagues } from './special-matches.ts';

/** Codes of matches that are added by hand. All codes of the calendar are lower. */
const firstOwnCode = 98_000;

/**
 * Controls that change the offer by hand. Each change gives the match a new version and
 * is sent to the clients.
 */
export function offerControls(
  { api, clock, faults, offer, sockets }: Operator,
  pages: Required<BetPages>,
): void {
  const kickOffIn = (body: unknown) => clock.now() + number(body, 'seconds') * 1000;
  const change = (body: unknown, edit: (match: OfferedMatch) => void) =>
    offer.change(number(body, 'match'), edit);

  api.control('offer', 'set-odd', (body) =>
    change(body, (match) => {
      const odd = optional(number, body, 'odd') ?? 0;
      match.setOdd(number(body, 'tipType'), optional(text, body, 'specialValue'), odd);
    }),
  );
  api.control('offer', 'set-kick-off', (body) =>
    change(body, (match) => {
      match.kickOffTime = kickOffIn(body);
    }),
  );
  api.control('offer', 'set-status', (body) =>
    change(body, (match) => {
      match.status = number(body, 'status');
    }),
  );
  let nextCode = firstOwnCode;
  api.control('offer', 'add-match', (body) => {
    const league = number(body, 'league');
    const competition = allLeagues.find(({ id }) => id === league);
    if (!competition) throw new Refusal(400, `No league ${league}`);
    const { teams } = competition;
    const code = nextCode++;
    // Matches can be added within one millisecond. With the same teams, they would be the same match for a ticket.
    const [home, away] = [code, code + 1].map((place) => teams[place % teams.length]);
    offer.add({
      id: code,
      matchCode: code,
      competition,
      home: optional(text, body, 'home') ?? home,
      away: optional(text, body, 'away') ?? away,
      kickOffTime: kickOffIn(body),
    });
    return { match: code };
  });
  api.control('offer', 'remove-match', (body) => offer.withdraw(number(body, 'match')));

  const reloadDefinitions = () => sockets.send({ kind: 'reload', part: 'RELOAD_BET_DATA' });
  api.control('definitions', 'reload', reloadDefinitions);
  api.control('definitions', 'set-layout', (body) => {
    const page = text(body, 'page') as BetPage;
    const sport = text(body, 'sport');
    const positions = pages[page]?.[sport]?.['DEFAULT'];
    if (!positions) throw new Refusal(400, `No page "${page}" of the sport "${sport}"`);
    pages[page][sport] = {
      DEFAULT: list(body, 'groups').flatMap((group, place) => {
        const position = positions.find(({ betPickGroupId }) => betPickGroupId === group);
        return position ? { ...position, columnPosition: place + 1 } : [];
      }),
    };
    reloadDefinitions();
  });

  const pathOf = (body: unknown) => `/ovix/offer/${text(body, 'operation')}`;
  api.control('requests', 'delay-next', (body) =>
    faults.plan({ path: pathOf(body), times: 1, delay: number(body, 'milliseconds') }),
  );
  api.control('requests', 'fail-next', (body) =>
    faults.plan({ path: pathOf(body), times: 1, delay: 0, status: 500 }),
  );
}
