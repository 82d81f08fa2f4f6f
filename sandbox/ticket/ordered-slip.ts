/*
 * Rebuilds a slip from the raw body of an order. The order supplies the codes, the groups, the
 * stake and the odds that the player saw, while names, markets and current odds are looked up in
 * the offer at the moment of reading. `readSlip` reads the matches, each match reads its tips, and
 * the finished slip must then survive `tidySlip` unchanged. Malformed input ends in a `Refusal`,
 * but a pick that is no longer on sale stays in the slip with the odd 0, so that later checks can
 * name it.
 */
import { isDeepStrictEqual } from 'node:util';
import type { BetSlipTip, SlipMatch, SlipState } from '../../app/platform/ticket/bet-slip.ts';
import { acceptAllOdds } from '../../app/platform/ticket/slip-odds.ts';
import { isSystemId, tidySlip } from '../../app/platform/ticket/slip-picks.ts';
import { readSystemLimit } from '../../app/platform/ticket/ticket-rules.ts';
import { mainMatchCodeOf } from '../offer/companions.ts';
import type { Fixture } from '../offer/fixtures.ts';
import type { Operator } from '../operator.ts';
import { Refusal } from '../server/api.ts';
import { flag, list, number, optional, record, text } from '../server/fields.ts';
import { inLanguage } from '../server/localised.ts';
import { marketOf, pickWords } from './pick-words.ts';

/** Higher than any limit for players, and low enough to calculate exactly in hundredths. */
const largestAmount = 1e9;

/** Both offers in which a pick can be on sale: prematch and live. */
type Offers = Pick<Operator, 'offer' | 'live'>;

/** The slip of an order. It contains the current odds and those that the player saw. */
export function readSlip(order: unknown, operator: Operator, language: string): SlipState {
  const body = record(record(order)['slip']);
  const payin = number(body, 'payin');
  // Rounding to hundredths must give the same number back: 12.34 stays 12.34, but 12.345 does not
  // survive and is refused. A stake of 0 passes here.
  if (payin < 0 || payin > largestAmount || payin !== Math.round(payin * 100) / 100) {
    throw new Refusal(400, 'The stake must be an amount with at most two decimals');
  }
  const slip: SlipState = {
    systemPlay: flag(body, 'systemPlay'),
    matches: list(body, 'matches').map((match) => readMatch(match, operator, language)),
    hits: readHits(body),
    payin,
    lastPayin: payin,
  };
  if (!areDifferent(slip.matches.map(({ code }) => code))) throw new Refusal(400, 'A match twice');
  const systemLimit = readSystemLimit(operator.configuration);
  // The ids are checked first, so `tidySlip` runs only on groups that the system limit permits.
  const isPossible = slip.matches.every(({ systemId }) => isSystemId(systemId, systemLimit));
  // The client uses the same rules. A slip that they would change was not made by the client.
  if (!isPossible || !isDeepStrictEqual(tidySlip(slip), slip)) {
    throw new Refusal(400, 'These are no groups');
  }
  // Odds are accepted only after the comparison above, which therefore judges the slip as it was
  // ordered.
  return flag(order, 'acceptOdds') ? acceptAllOdds(slip) : slip;
}

/** `tidySlip` knows what may stand in the lists. */
function readHits(body: unknown): SlipState['hits'] {
  const hits = record(record(body)['hits']);
  // The cast checks nothing at run time. The contents of the lists are judged by the comparison in
  // `readSlip`.
  return Object.fromEntries(Object.keys(hits).map((id) => [id, list(hits, id) as number[]]));
}

function readMatch(body: unknown, offers: Offers, language: string): SlipMatch {
  const code = number(body, 'code');
  const picks = list(body, 'picks');
  const areLive = picks.map((pick) => flag(pick, 'live'));
  // One flag decides which offer is searched for the whole match. A match without picks passes
  // this line and is refused below for its missing tips.
  if (new Set(areLive).size > 1) throw new Refusal(400, 'A match is either live or not');
  const offered = areLive[0] ? offers.live.running(code) : offers.offer.find(code);
  const tips = picks.map((pick) => readTip(pick, offers, offered?.fixture, language));
  if (tips.length === 0 || !areDifferent(tips.map(({ market }) => market))) {
    throw new Refusal(400, 'Picks of one match must be of different markets');
  }
  // A match that has left the offer is still returned, with empty fields and closed tips.
  return { code, systemId: text(body, 'systemId'), tips, ...fieldsOf(offered) };
}

/** The fields of a match for checks and refusals. Empty when the match has left the offer. */
function fieldsOf(offered?: {
  fixture: Fixture;
  kickOffTime?: number;
}): Omit<SlipMatch, 'code' | 'systemId' | 'messages' | 'tips'> {
  // A kick-off time beside the fixture goes before the one inside it. Without either the time is
  // 0.
  const { competition, home = '', away = '', kickOffTime = 0 } = offered?.fixture ?? {};
  return {
    sport: competition?.sport ?? '',
    home,
    away,
    leagueName: '',
    feed: '',
    kickOffTime: offered?.kickOffTime ?? kickOffTime,
    conditions: competition?.conditions,
    mainMatchCode: offered && mainMatchCodeOf(offered.fixture),
  };
}

function readTip(
  body: unknown,
  { offer, live }: Offers,
  fixture: Fixture | undefined,
  language: string,
): BetSlipTip {
  const code = number(body, 'code');
  const specialValue = optional(text, body, 'specialValue');
  const seen = number(body, 'odd');
  // The two kinds of pick keep their code under different names, so `isLive` must be asked before
  // the code is used.
  const kind = flag(body, 'live')
    ? { isLive: true as const, liveBetPickCode: code }
    : { isLive: false as const, code };
  const market = fixture && marketOf(fixture.competition.sport, code);
  if (!market) {
    // The market is missing when the match has left the offer or its sport has no such code. The
    // negative code stands in for the market number, so two closed picks with different codes do
    // not look like picks of one market in `readMatch`.
    const closed = { name: '', tipTypeGroupName: '', market: -code, odd: 0 };
    return { ...kind, ...closed, specialValue };
  }
  const { caption, groupName } = pickWords(fixture, code, specialValue);
  // With 1.90 seen and 1.85 now, `odd` is 1.90 and `newOdd` is 1.85. With 1.90 now, `newOdd` stays
  // undefined. With 0 now, `odd` is 0 whatever the player saw, and there is no `newOdd`.
  const odd = (kind.isLive ? live : offer).openOdd(fixture.matchCode, code, specialValue);
  return {
    ...kind,
    name: inLanguage(caption, language),
    tipTypeGroupName: inLanguage(groupName, language),
    market: market.number,
    specialValue,
    odd: odd && seen,
    newOdd: odd && odd !== seen ? odd : undefined,
  };
}

function areDifferent(values: number[]): boolean {
  return new Set(values).size === values.length;
}
