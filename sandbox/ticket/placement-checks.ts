/*
 * Looks for the first reason against a purchase, either of a fresh slip or of a ticket that the
 * operator has changed. Both paths ask in the same order: the player, the picks, the money and
 * then the limits. The checks are joined by `??`, so a later one runs only when those before it
 * found nothing, and the order decides which text the player reads. An answer holds for the moment
 * of the call, so a caller should not pause between it and the sale.
 */
import { isDeepStrictEqual } from 'node:util';
import { isClosedForKickOff } from '../../app/platform/offer/kick-off.ts';
import type { SlipState, TicketGift } from '../../app/platform/ticket/bet-slip.ts';
import { findFault } from '../../app/platform/ticket/slip-checks.ts';
import type { TicketRules } from '../../app/platform/ticket/ticket-rules.ts';
import { toHundredths } from '../account/balances.ts';
import type { Player } from '../account/players.ts';
import type { Operator } from '../operator.ts';
import { describeFault, oddsClosed, refusals, type Refused } from './refusals.ts';
import type { StoredMatch, StoredTicket } from './stored-ticket.ts';

/** What a ticket is paid with. */
export type Payer = 'cash' | 'freebet' | 'gift';

/** The first reason why this player cannot place this slip now. */
export function findObstacle(
  operator: Operator,
  player: Player,
  slip: SlipState,
  payer: Payer,
  rules: TicketRules,
): Refused | undefined {
  // Stakes are compared in hundredths, as the balances are. A slip without a stake counts as 0.
  const stake = toHundredths(slip.payin ?? 0);
  return (
    checkPlayer(operator, player) ??
    checkSlip(slip, rules, (payer === 'gift' && player.ticketGift) || undefined) ??
    checkMoney(operator, player, stake, payer) ??
    checkLimits(operator, player, stake, payer)
  );
}

/**
 * The same for a changed ticket. The operator has proposed its picks, so only their matches are checked: the player
 * must not know more of them than when he ordered.
 */
export function findObstacleToSale(
  operator: Operator,
  player: Player,
  { payer, payin, systems }: StoredTicket,
): Refused | undefined {
  const now = operator.clock.now();
  // The first pick speaks for its whole match, because an order cannot mix live and prematch picks
  // in one match. Live matches are judged by status and score, the others by their kick-off time.
  const closed = systems
    .flatMap(({ matches }) => matches)
    .find((match) =>
      match.picks[0].isLive
        ? !isAsOrdered(operator, match)
        : isClosedForKickOff(match.kickOffTime, now),
    );
  const stake = toHundredths(payin);
  return (
    checkPlayer(operator, player) ??
    (closed && other(oddsClosed(`${closed.home} - ${closed.away}`))) ??
    checkMoney(operator, player, stake, payer) ??
    checkLimits(operator, player, stake, payer)
  );
}

/** Whether the match is still running, with the score at which the player has ordered. */
function isAsOrdered({ live }: Operator, { id, picks }: StoredMatch): boolean {
  // A match that is no longer found has no status and so counts as closed. The scores are compared
  // by value: ordered at 1:0 and now 1:1 means closed, even if the match is still running.
  const match = live.byId(id);
  return match?.liveStatus() === 'RUNNING' && isDeepStrictEqual(match.score(), picks[0].since);
}

const other = (text: Refused['text']): Refused => ({ reason: 'other', text });

function checkPlayer({ accounts }: Operator, player: Player): Refused | undefined {
  const pause = accounts.breaks.findReason(player);
  if (pause) return other(pause);
  const { registrationStatus } = player;
  // Only null lets the player pass. Status 4 gets the text about approval, and every other status
  // the one about registration.
  if (registrationStatus === null) return undefined;
  return other(registrationStatus === 4 ? refusals.approval : refusals.registration);
}

function checkSlip(slip: SlipState, rules: TicketRules, gift?: TicketGift): Refused | undefined {
  const found = findFault(slip, rules, gift);
  if (!found) return undefined;
  // Changed odds have their own reason, which sets them apart from all other faults of a slip.
  const reason = found.fault === 'changed-odd' ? 'odds' : 'other';
  return { reason, text: describeFault(found, rules) };
}

function checkMoney(
  { accounts: { bonuses, ledger } }: Operator,
  { uuid, ticketGift }: Player,
  stake: number,
  payer: Payer,
): Refused | undefined {
  if (payer === 'gift') {
    // A gift must be used whole: a gift of 100 pays a stake of 100, but neither 99 nor 101. A
    // player without a gift is refused too.
    const pays = ticketGift && toHundredths(ticketGift.amount) === stake;
    return pays ? undefined : other(refusals.gift);
  }
  // From here on the payer is cash or freebet, and it names the balance to read.
  const { balance } = ledger.state(uuid, payer);
  if (payer === 'cash') {
    return balance < stake ? { reason: 'balance', text: refusals.balance } : undefined;
  }
  // Blocked money cannot be staked. With a balance of 50000, of which 20000 is blocked, a stake of
  // 40000 is refused because only 30000 is left.
  return balance - bonuses.blocked(uuid, balance) < stake ? other(refusals.freeBet) : undefined;
}

function checkLimits(
  { accounts: { limits } }: Operator,
  player: Player,
  stake: number,
  payer: Payer,
): Refused | undefined {
  // The betting limit counts for every payer, the limit on losses only for stakes in cash.
  const reached =
    limits.findReached(player, 'betting', stake) ??
    (payer === 'cash' ? limits.findReached(player, 'losses', stake) : undefined);
  return reached && other(reached);
}
