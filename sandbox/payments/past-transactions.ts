import type { Transaction } from '../../app/platform/payments/transaction-records.ts';
import { toHundredths } from '../account/balances.ts';
import type { LedgerAccount, Movement } from '../account/ledger.ts';
import { payoutOf } from '../ticket/sale.ts';
import { accountOf, type StoredTicket } from '../ticket/stored-ticket.ts';

const hour = 3_600_000;
const daysOfHistory = 40;
/** In hundredths: what a player leaves on his account, and the steps in which he pays in and out. */
const [mostOnAccount, roundSum] = [1_000_000, 100_000];

interface PastMovement extends Movement {
  time: number;
}

/** What a demo player has moved without a ticket of the operator. */
interface PastTransaction extends Partial<
  Pick<
    Transaction,
    'provider' | 'application' | 'applicationName' | 'externalTicketId' | 'eTicketId'
  >
> {
  hoursAgo: number;
  type: string;
  /** Negative when the player has paid. */
  amount: number;
  account?: LedgerAccount;
}

const slots = { type: 'WT', provider: 'KANTOSEL', application: 'slots' };
const roulette = {
  type: 'WT',
  provider: 'EVOLUTION',
  application: 'live-casino',
  applicationName: 'Live roulette',
};

/** One of each kind. The tickets of the providers NS7 and EXEFEED are found by their numbers. */
const pastTransactions: PastTransaction[] = [
  { hoursAgo: 4.1, type: 'ERR', amount: 2000 },
  {
    hoursAgo: 9,
    type: 'WIN',
    amount: 1360,
    provider: 'NS7',
    application: 'next-six',
    externalTicketId: '220711530098',
    eTicketId: 'E-220711530098',
  },
  {
    hoursAgo: 9.2,
    type: 'BET',
    amount: -300,
    provider: 'NS7',
    application: 'next-six',
    externalTicketId: '220711530098',
    eTicketId: 'E-220711530098',
  },
  {
    hoursAgo: 12,
    type: 'BET',
    amount: -100,
    provider: 'EXEFEED',
    application: 'e-keno',
    externalTicketId: '480300117',
    eTicketId: 'E-480300117',
  },
  {
    hoursAgo: 14,
    type: 'BET',
    amount: -150,
    provider: 'EXEFEED',
    application: 'virtual-games',
    externalTicketId: '480300118',
  },
  {
    hoursAgo: 20,
    type: 'BET',
    amount: -50,
    provider: 'BET_RADAR',
    application: 'virtual-football',
    externalTicketId: '77120045',
  },
  { ...roulette, hoursAgo: 22, amount: -60 },
  // Without a name: the first is called after its provider, the second has no label at all.
  { ...roulette, hoursAgo: 27, amount: 120, applicationName: '' },
  { ...slots, hoursAgo: 29, amount: -40 },
  { hoursAgo: 45, type: 'OUT', amount: -5000 },
  { hoursAgo: 70, type: 'BON', amount: 500 },
  { hoursAgo: 300, type: 'IN', amount: 1500.5 },
  { hoursAgo: 500, type: 'OUT', amount: -1250.25 },
  { ...slots, hoursAgo: 21, amount: -700, account: 'freebet' },
  { hoursAgo: 60, type: 'BON', amount: 150, account: 'loyalty' },
  { hoursAgo: 30, type: 'OUT', amount: -200, account: 'loyalty' },
];

/** Some rounds with the slots, every evening. */
function eveningsWithSlots(): PastTransaction[] {
  const rounds = [-80, -80, 200];
  return Array.from({ length: daysOfHistory }, (_, day) =>
    rounds.map((amount, round) => ({
      ...slots,
      applicationName: 'Burning Sevens 40',
      amount,
      hoursAgo: 24 * day + 18 - round / 60,
    })),
  ).flat();
}

/**
 * What a demo player has moved before this operator began. It adds up to nothing, so that his balance stays
 * as it is.
 */
export function pastMovements(player: string, tickets: StoredTicket[], now: number): Movement[] {
  const movements = [
    ...tickets.flatMap((ticket) => moneyOf(ticket, now)),
    ...[...pastTransactions, ...eveningsWithSlots()].map((past) => movementOf(player, past, now)),
  ].sort((one, other) => one.time - other.time);
  return (['cash', 'freebet', 'loyalty'] as const).flatMap((account) =>
    withTransfers(
      movements.filter((movement) => movement.account === account),
      { player, account, type: account === 'cash' ? 'IN' : 'BON' },
      now,
    ),
  );
}

/**
 * Adds what a player would do with his bank: he pays in before a large stake, and takes a large win out. The
 * wins depend on the odds of their day, so this is reckoned backwards from the empty account of today. What
 * remains at the other end is the first pay-in, on a day that the history shows only by its month.
 */
function withTransfers(
  movements: PastMovement[],
  first: Omit<Movement, 'amount'>,
  now: number,
): Movement[] {
  const all: PastMovement[] = [];
  let [balance, next] = [0, now];
  for (const movement of movements.toReversed()) {
    const { time, amount } = movement;
    balance -= amount;
    const isUsual = balance >= 0 && balance <= mostOnAccount;
    const transfer = isUsual ? 0 : Math.floor(balance / roundSum) * roundSum;
    balance -= transfer;
    if (transfer < 0) {
      all.push({ ...first, type: 'OUT', amount: transfer, time: Math.round((time + next) / 2) });
    }
    all.push(movement);
    if (transfer > 0) all.push({ ...first, amount: transfer, time: time - hour / 20 });
    next = time;
  }
  const begin = { ...first, amount: balance, time: now - (daysOfHistory + 1) * 24 * hour };
  return [...all, begin].reverse();
}

function movementOf(player: string, past: PastTransaction, now: number): PastMovement {
  const { hoursAgo, type, amount, account = 'cash', ...details } = past;
  const movement = { player, account, type, time: now - hoursAgo * hour };
  // After an error no money has moved.
  return type === 'ERR'
    ? { ...movement, amount: 0, details: { ...details, amount, reservationType: 'IN' } }
    : { ...movement, amount: toHundredths(amount), details };
}

function moneyOf(ticket: StoredTicket, now: number): PastMovement[] {
  const { uuid, player, payer, payin, win, created, state, systems, extras } = ticket;
  if (state === 'refused') return [];
  const [stake, account] = [toHundredths(payin), accountOf(ticket)];
  const added = toHundredths(extras?.payinBonus ?? 0);
  const movement = { player, account, time: created, details: { ticketUUID: uuid } };
  const kickOffs = systems.flatMap(({ matches }) => matches.map((match) => match.kickOffTime));
  const ended = Math.min(Math.max(...kickOffs) + 2 * hour, now - hour / 4);
  return [
    ...(payer === 'gift' ? [{ ...movement, amount: stake, type: 'BON' }] : []),
    { ...movement, amount: -stake, type: 'BET' },
    ...(added > 0 ? [{ ...movement, amount: added, type: 'BON' }] : []),
    ...(win > 0 ? [{ ...payoutOf(ticket), time: ended }] : []),
  ];
}
