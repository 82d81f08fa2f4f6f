import type {
  Transaction,
  TransactionsInfo,
} from '../../app/platform/payments/transaction-records.ts';
import { toAmount, toHundredths } from '../account/balances.ts';
import type { LedgerAccount, LedgerLine } from '../account/ledger.ts';
import { applicationOf, games, type GameApplication } from '../casino/games.ts';
import type { Operator } from '../operator.ts';
import type { Call } from '../server/api.ts';
import { dayBefore, readDay, timeZoneOf } from '../server/days.ts';
import { countIn, record, text } from '../server/fields.ts';
import { accepted } from '../server/replies.ts';
import { addHistory } from '../ticket/ticket-history.ts';

const pageSize = 20;

const accounts = new Map<string | null, LedgerAccount>([
  ['INTERNET', 'cash'],
  ['FB', 'freebet'],
  ['LOYALITY', 'loyalty'],
]);

const kindsOfGames: Record<GameApplication, string> = {
  slots: 'SLOTS',
  'live-casino': 'LIVE_CASINO',
  'virtual-games': 'VIRTUAL',
};
/** The kind of games that a provider has. */
const providerMap: Record<string, string> = {
  ...Object.fromEntries(
    games.map((data) => [data.game.provider, kindsOfGames[applicationOf(data)]]),
  ),
  KANTOSEL: 'SLOTS',
  EVOLUTION: 'LIVE_CASINO',
  NS7: 'LOTTERY',
  EXEFEED: 'VIRTUAL',
  BET_RADAR: 'VIRTUAL',
};

/** The fields of a transaction that stand in the details of its movement. */
const detailFields = new Set([
  'transactionSubType',
  'provider',
  'application',
  'applicationName',
  'externalTicketId',
  'eTicketId',
  'ticketUUID',
  'amount',
  'reservationType',
]);

export function transactionsDomain(operator: Operator): void {
  const { api, clock } = operator;
  const { ledger, players } = operator.accounts;

  const list = (call: Call, from: number, until = Infinity): Transaction[] => {
    const player = players.caller(call);
    addHistory(operator, player);
    /** "INTERNET" the cash account, "FB" the one for free bets, "LOYALITY" the loyalty points. */
    const account = accounts.get(call.query.get('accountType')) ?? 'cash';
    return ledger
      .linesOf(player.uuid, account)
      .filter(({ time }) => time >= from && time < until)
      .map(toTransaction);
  };

  /** Movements of an account, a page by its number. The setting `useTransactionHistory` chooses the other form. */
  api.get('/ovix/payments/transactions/pages', (call): TransactionsInfo => {
    const { query } = call;
    /** Of the last 7 or 30 days. */
    const days = countIn(query, 'days') ?? 7;
    const all = list(call, dayBefore(clock.now(), days, timeZoneOf(query)).start);
    /** "A" all, "B" bets, "T" transfers, or a name from `providersInfoList` or `providers`. */
    const found = all.filter(typeFilter(query.get('transactionType') ?? 'A'));
    /** From 1. */
    const start = ((countIn(query, 'page') ?? 1) - 1) * pageSize;
    return {
      ...describe(all, found.slice(start, start + pageSize)),
      transactionFilterForm: { numOfPages: Math.ceil(found.length / pageSize) },
    };
  });

  /** Movements of an account, a page by a cursor. Only asked for with the setting `useTransactionHistory`. */
  api.get('/ovix/payments/transactions/history', (call): TransactionsInfo => {
    const { query } = call;
    const all = list(call, ...timeOf(query, clock.now()));
    /** The `startIdNext` or `startIdPrevious` of the page that the player leaves. Missing for the first page. */
    const startId = query.get('startId');
    const cursor = all.findIndex(({ transactionId }) => transactionId === startId);
    /** "true" for the page after the cursor, "false" for the one before it. */
    const goesBack = cursor >= 0 && query.get('previousNext') === 'false';
    const start = goesBack ? Math.max(0, cursor - pageSize) : cursor + 1;
    const end = goesBack ? cursor : start + pageSize;
    const page = all.slice(start, end);
    return {
      ...describe(all, page),
      hasPrevious: start > 0,
      hasNext: end < all.length,
      startIdPrevious: page.at(0)?.transactionId ?? null,
      startIdNext: page.at(-1)?.transactionId ?? null,
    };
  });

  /** Announces that the player will look at his tickets of "NS7", whose provider wants to know him first. */
  api.post('/ovix/payments/transactions/provider-key', (call) => {
    players.caller(call);
    return accepted();
  });

  api.control('transaction', 'show-ledger', (body) => ({
    movements: ledger.movementsOf(players.named(text(body, 'player')).uuid),
  }));
  // The record is that of the client. Its amount moves as `reservationType` says, unless it is an error.
  api.control('transaction', 'add', (body) => {
    const player = players.named(text(body, 'player')).uuid;
    const { transactionType, transactionDate, ...details } = record(
      record(body)['record'],
    ) as Partial<Transaction>;
    const type = transactionType ?? 'IN';
    const direction = { IN: 1, OUT: -1 }[details.reservationType ?? ''] ?? 0;
    const amount = type === 'ERR' ? 0 : direction * toHundredths(details.amount ?? 0);
    const time = transactionDate === undefined ? undefined : new Date(transactionDate).getTime();
    ledger.settle((book) => book({ player, account: 'cash', amount, type, details, time }));
  });
}

function toTransaction({ id, time, type, amount, details }: LedgerLine): Transaction {
  const isPaid = amount < 0;
  const shown = Object.entries(details).filter(([name]) => detailFields.has(name));
  return {
    transactionId: String(48_000_000 + id),
    transactionDate: time,
    transactionType: wireType(type, isPaid, details),
    ...(type === 'WT' && { transactionSubType: isPaid ? 'BET' : 'WIN' }),
    reservationType: isPaid ? 'OUT' : 'IN',
    amount: toAmount(Math.abs(amount)),
    ...Object.fromEntries(shown),
  };
}

/** The ledger knows fewer types, because the others follow from the direction and the details. */
function wireType(type: string, isPaid: boolean, details: LedgerLine['details']): string {
  if (details['transfer']) return isPaid ? 'TO_PLAYER' : 'FROM_PLAYER';
  // A withdrawal that was cancelled or refused has the money come back.
  if (type === 'OUT' && !isPaid) return 'BACK';
  return type === 'BET' && !isPaid ? 'STAKE_BACK' : type;
}

/** A page, and which games the player has among all transactions of the period. */
function describe(all: Transaction[], transactions: Transaction[]): TransactionsInfo {
  const played = all.filter(({ provider, application }) => provider && application);
  const applications = new Map(
    played.map(({ provider, application }) => [
      application,
      { providerType: provider, application },
    ]),
  );
  return {
    transactionsWithCount: { transactions, providersInfoList: [...applications.values()] },
    ccy: 'RSD',
    providerMap,
    providers: [...new Set(played.map(kindOfGame))],
  };
}

const kindOfGame = ({ provider = '' }: Transaction): string => providerMap[provider] ?? provider;

/** "A" all, "B" bets, "T" transfers, or the name of an application or of a kind of games. */
function typeFilter(wanted: string): (transaction: Transaction) => boolean {
  const isBet = ({ transactionType: type }: Transaction) =>
    ['BET', 'STAKE_BACK', 'WIN'].includes(type);
  if (wanted === 'A') return () => true;
  if (wanted === 'B') return isBet;
  if (wanted === 'T') {
    return (one) => !isBet(one) && one.transactionType !== 'WT' && one.transactionType !== 'ERR';
  }
  return (one) => one.application === wanted || (!!one.provider && kindOfGame(one) === wanted);
}

/** A calendar month, or the last days. */
function timeOf(query: URLSearchParams, now: number): [from: number, until?: number] {
  /** Year and month, such as 202612. */
  const month = Number(query.get('month'));
  /** "WEEK" the last seven days, "ALL" the last thirty, "YEAR" the `month`. */
  const view = query.get('transactionHistoryView');
  const timeZone = timeZoneOf(query);
  if (!month) return [dayBefore(now, view === 'WEEK' ? 7 : 30, timeZone).start];
  const [year, place] = [Math.floor(month / 100), month % 100];
  // After December comes month 13, which is read as the next January.
  const [first, next] = [place, place + 1].map((one) => readDay(`1.${one}.${year}`, timeZone));
  return [first.start, next.start];
}
