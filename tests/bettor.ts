import { randomBytes, randomUUID } from 'node:crypto';
import type { TransferReply } from '../app/platform/payments/transfer-records.ts';
import type { CashoutReply } from '../app/platform/ticket/cash-out.ts';
import type { PlacementResult, TicketOrder } from '../app/platform/ticket/placement.ts';
import type { PlayedTicket, TicketReply } from '../app/platform/ticket/played-ticket.ts';
import type { Sandbox } from './client.ts';

/** A player who sends requests to the operator as the client does. */
export interface Bettor {
  username: string;
  ask<T>(path: string, body?: object, headers?: Record<string, string>): Promise<T>;
  balance(): Promise<number>;
  order(order: TicketOrder, id?: string): Promise<PlacementResult>;
  cashOut(offer: string | undefined, id?: string): Promise<CashoutReply>;
  /** Asks for the result of the cash-out with this id. */
  askForCashOut(id: string): Promise<CashoutReply>;
  ticket(uuid: string): Promise<PlayedTicket>;
}

/** A new player with 1000.00 on his account. */
export async function newBettor(sandbox: Sandbox, fields: object = {}): Promise<Bettor> {
  const { username } = await sandbox.control('player/create', { balance: 1000 });
  await sandbox.control('player/set', { player: username, ...fields });
  return bettorNamed(sandbox, String(username));
}

export async function bettorNamed(sandbox: Sandbox, username: string): Promise<Bettor> {
  const { token } = await sandbox.control('player/log-in', { player: username });
  return bettorWith(sandbox, username, String(token));
}

/** The player of a session that is already open. */
export function bettorWith(sandbox: Sandbox, username: string, token: string): Bettor {
  // By this the operator knows the browser again when the session has ended.
  const cookie = `browser=${randomBytes(32).toString('base64url')}`;
  const ask = async <T>(path: string, body?: object, headers = {}): Promise<T> => {
    const response = await fetch(`${sandbox.address}/ovix/${path}`, {
      method: body ? 'POST' : 'GET',
      headers: {
        'Content-Type': 'application/json',
        'Accept-Language': 'en',
        Authorization: `Bearer ${token}`,
        Cookie: cookie,
        ...headers,
      },
      body: body && JSON.stringify(body),
    });
    return (await response.json()) as T;
  };
  return {
    username,
    ask,
    balance: async () => (await ask<{ balance: number }>('account/balance')).balance,
    order: (order, id = randomUUID()) => ask(`ticket/orders/${id}`, order),
    cashOut: (offer, id = randomUUID()) =>
      ask(`ticket/cash-outs/${offer}`, { accept: true }, { 'Idempotency-Key': id }),
    askForCashOut: (id) => ask('ticket/cash-outs/result', {}, { 'Idempotency-Key': id }),
    ticket: async (uuid) => (await ask<TicketReply>(`ticket/played/${uuid}`)).ITicket,
  };
}

/** The proof that a player is no program. */
export async function solveCaptcha({ outsideAddress }: Sandbox): Promise<string> {
  const body = JSON.stringify({ key: 'sandbox' });
  const solved = await fetch(`${outsideAddress}/captcha/answers`, { method: 'POST', body });
  return (await solved.json()) as string;
}

/** Sends money to another player, who takes it at once. */
export async function sendMoney(
  sandbox: Sandbox,
  sender: Bettor,
  receiver: Bettor,
  amount: number,
): Promise<void> {
  const post = ({ ask }: Bettor, path: string, body: object) =>
    ask<TransferReply>(`payments/transfers${path}`, body, { 'Idempotency-Key': randomUUID() });
  const { message: code } = (await post(sender, '', { amount: String(amount) })).oVixResponse;
  const captchaAnswer = await solveCaptcha(sandbox);
  await post(receiver, '/confirmations', { code, captchaAnswer });
}

/** Adds matches whose home win has the given odds, and returns their codes. */
export async function offerMatches(sandbox: Sandbox, ...odds: number[]): Promise<number[]> {
  const codes: number[] = [];
  for (const odd of odds) {
    const { match } = await sandbox.control('offer/add-match', { league: 1, seconds: 3600 });
    await sandbox.control('offer/set-odd', { match, tipType: 1, odd });
    codes.push(Number(match));
  }
  return codes;
}

/** The ticket of an order. Fails with the operator's reason when there is none. */
export function uuidOf(result: PlacementResult): string {
  if (!('ticketUuid' in result)) throw new Error(`No ticket: ${result.message}`);
  return result.ticketUuid;
}

/** Places a ticket on the home wins of two new matches, with odds of 1.50 and 2.20. */
export async function placeTicket(
  sandbox: Sandbox,
  bettor: Bettor,
  payin: number,
): Promise<{ uuid: string; codes: number[] }> {
  const codes = await offerMatches(sandbox, 1.5, 2.2);
  const placed = await bettor.order(orderOf(codes, [1.5, 2.2], payin));
  return { uuid: uuidOf(placed), codes };
}

/**
 * The same, but the ticket must stay under "today" until the flow ends. Shortly before midnight, the
 * operator's clock moves on to the next day.
 */
export async function placeTodaysTicket(sandbox: Sandbox, bettor: Bettor, payin: number) {
  const untilMidnight = new Date().setHours(24, 0, 0, 0) - Date.now();
  if (untilMidnight < 600_000) await sandbox.control('sandbox/set-clock', { offsetMs: 601_000 });
  return placeTicket(sandbox, bettor, payin);
}

/** An order of home wins, in which all picks must win. */
export function orderOf(codes: number[], odds: number[], payin: number): TicketOrder {
  const matches = codes.map((code, place) => ({
    code,
    systemId: 'fix',
    picks: [{ code: 1, live: false, odd: odds[place] }],
  }));
  return {
    slip: { systemPlay: false, matches, hits: {}, payin },
    freeBet: false,
    acceptOdds: false,
    useGift: false,
    betBuilder: false,
  };
}
