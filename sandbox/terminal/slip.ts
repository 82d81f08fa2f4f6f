import JsBarcode from 'jsbarcode';
import encodeQR from 'qr';
import { FIXED } from '../../app/platform/ticket/bet-slip.ts';
import { subtypeOf, type TicketSubtype } from '../../app/platform/ticket/played-ticket.ts';
import { hitsOf } from '../../app/platform/ticket/ticket-arithmetic.ts';
import { inLanguage } from '../server/localised.ts';
import { accountOf, type StoredMatch, type StoredTicket } from '../ticket/stored-ticket.ts';

/** What a terminal prints, in the language of the terminal. */
export interface PrintedSlip {
  uuid: string;
  /** The player who has paid for the ticket. */
  player: string;
  code: string;
  /** With code and PIN, whoever holds the slip can look the ticket up. */
  pin: string;
  created: number;
  kind: TicketSubtype;
  groups: { isFixed: boolean; hits: string; matches: PrintedMatch[] }[];
  combinations: number;
  totalOdd: number;
  stake: number;
  bonus: number;
  tax: number;
  maxWin: number;
  /** Even the best result may pay less than `maxWin`. */
  mayPayLess: boolean;
  /** A free bet or a gift has paid for the ticket. */
  winsBonusMoney: boolean;
  /** Bars and gaps of the ticket's code: "1" is dark. */
  bars: string;
  /** The same for the code that leads to the ticket's page, line by line. */
  squares: string[];
}

interface PrintedMatch {
  code: number;
  name: string;
  kickOffTime: number;
  picks: PrintedPick[];
}

interface PrintedPick {
  market: string;
  pick: string;
  odd: number;
}

export function slipOf(ticket: StoredTicket, language: string, address: string): PrintedSlip {
  const { uuid, player, code, pin, created, systems, amounts, payin } = ticket;
  return {
    uuid,
    player,
    code,
    pin,
    created,
    kind: subtypeOf(systems.map(({ hits, matches }) => ({ hits, ticketStatusMatch: matches }))),
    groups: systems.map((system) => ({
      isFixed: system.id === FIXED,
      hits: hitsOf(system),
      matches: system.matches.map((match) => printMatch(match, language)),
    })),
    combinations: amounts.numOfCombinations,
    totalOdd: amounts.maxTotalOdd,
    stake: payin,
    bonus: amounts.maxTotalBonus,
    tax: amounts.maxTotalWinTax,
    maxWin: amounts.possibleWin,
    mayPayLess: amounts.mayPayLess,
    winsBonusMoney: accountOf(ticket) === 'freebet',
    bars: barsOf(code),
    squares: encodeQR(address, 'raw').map((line) => line.map(Number).join('')),
  };
}

function printMatch(match: StoredMatch, language: string): PrintedMatch {
  const { code, home, away, kickOffTime, picks } = match;
  return {
    code,
    name: `${home} - ${away}`,
    kickOffTime,
    picks: picks.map(({ groupName, caption, specialDisplay, odd }) => ({
      market: inLanguage(groupName, language),
      pick: [
        inLanguage(caption, language),
        ...(specialDisplay ? [`(${inLanguage(specialDisplay, language)})`] : []),
      ].join(' '),
      odd,
    })),
  };
}

function barsOf(text: string): string {
  const drawn: { encodings?: { data: string }[] } = {};
  JsBarcode(drawn, text, { format: 'CODE128' });
  return drawn.encodings?.map(({ data }) => data).join('') ?? '';
}
