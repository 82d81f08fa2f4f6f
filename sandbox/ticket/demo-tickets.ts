import type { PlayedTicket } from '../../app/platform/ticket/played-ticket.ts';
import type { StoredTicket } from './stored-ticket.ts';

/** A ticket that a demo player has placed in the past. */
export interface DemoTicket extends Partial<Pick<StoredTicket, 'cashOutAllowed' | 'payer'>> {
  /** How many hours ago its last match began. For open tickets, how many hours ago it was placed. */
  hoursAgo: number;
  payin: number;
  /**
   * Picks and hits of each group. Without hits all picks must win. A pick is written as a sport and its
   * state: "+" won, "-" lost, "0" cancelled, "!" being played, "?" not begun. "=" stands for the first
   * match of the group before.
   */
  groups: [picks: string, ...hits: number[]][];
  isLive?: true;
  state?: 'cashed-out' | 'refused';
  extras?: Partial<PlayedTicket>;
}

/** Tickets of every kind and in every state. The newest comes first. */
export const demoTickets: DemoTicket[] = [
  { hoursAgo: 0.4, payin: 500, groups: [['S! T! B? S?']] },
  { hoursAgo: 0.6, payin: 300, groups: [['S? B? T?']] },
  { hoursAgo: 0.8, payin: 200, groups: [['T! B! S?']], isLive: true },
  { hoursAgo: 1, payin: 300, groups: [['S? S? B?', 2]] },
  { hoursAgo: 1.5, payin: 500, groups: [['S?'], ['T? B? S? S?', 2, 3]] },
  {
    hoursAgo: 2,
    payin: 400,
    groups: [
      ['S? S? T?', 2],
      ['= B? B?', 2],
    ],
  },
  { hoursAgo: 2.5, payin: 1000, groups: [['S?']], cashOutAllowed: false },
  { hoursAgo: 3, payin: 100, groups: [['S? T?']], extras: { betBuilder: true } },
  { hoursAgo: 5, payin: 200, groups: [['T+']] },
  { hoursAgo: 6, payin: 250, groups: [['T+ B-']] },
  { hoursAgo: 7, payin: 100, groups: [['TT- T+ B+']] },
  { hoursAgo: 26, payin: 200, groups: [['S+ T+ B+']] },
  { hoursAgo: 28, payin: 300, groups: [['S+ S- T+ B+', 2, 3]] },
  { hoursAgo: 30, payin: 500, groups: [['S+ S+ T-']], state: 'cashed-out' },
  { hoursAgo: 32, payin: 150, groups: [['S0']] },
  { hoursAgo: 33, payin: 150, groups: [['T+ S0 B+']] },
  { hoursAgo: 34, payin: 20_000, groups: [['S+ T+']], state: 'refused' },
  { hoursAgo: 36, payin: 400, groups: [['S- S+']], payer: 'freebet' },
  { hoursAgo: 50, payin: 200, groups: [['S+ S+ S+ T+ B+']] },
  { hoursAgo: 51, payin: 60_000, groups: [['S+ T+ S+']] },
  { hoursAgo: 52, payin: 50, groups: [['VS+']] },
  {
    hoursAgo: 55,
    payin: 200,
    groups: [['S+ T+']],
    extras: { contestCode: 'JESEN-26', winExtraType: 'PB', hitOdd: 1.5, payinBonus: 50 },
  },
  {
    hoursAgo: 72,
    payin: 100,
    groups: [['S- B+ T+']],
    extras: { extContestRegUrl: '/ovix/outside/prize-contest', uisQrUrl: undefined },
  },
  { hoursAgo: 75, payin: 500, groups: [['S+ T-']], extras: { ticketType: 'BET' } },
  { hoursAgo: 98, payin: 200, groups: [['S+ S+ S- S+ T+ T+ B+ B+']] },
  { hoursAgo: 122, payin: 100, groups: [['H+ S+']], payer: 'gift' },
  { hoursAgo: 146, payin: 300, groups: [['V+ T+', 1]] },
  { hoursAgo: 170, payin: 100, groups: [['S+ S-']] },
  { hoursAgo: 200, payin: 100, groups: [['T-']] },
];

/**
 * Uuid of the ticket that this demo player has placed so many hours ago. It is known before the ticket is
 * written, so that notifications can lead to it.
 */
export const demoTicketUuid = (player: string, hoursAgo: number): string =>
  player.slice(0, -4) + String(Math.round(hoursAgo * 10)).padStart(4, '0');
