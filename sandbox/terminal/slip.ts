import JsBarcode from 'jsbarcode';
import encodeQR from 'qr';
import { inLanguage } from '../server/localised.ts';
import { picksOf, type StoredTicket } from '../ticket/stored-ticket.ts';

/** What a terminal prints, in the language of the terminal. */
export interface PrintedSlip {
  uuid: string;
  code: string;
  created: number;
  kind: 'single' | 'combo' | 'system';
  matches: { code: number; name: string; kickOffTime: number; picks: PrintedPick[] }[];
  totalOdd: number;
  stake: number;
  bonus: number;
  tax: number;
  maxWin: number;
  /** Bars and gaps of the ticket's code: "1" is dark. */
  bars: string;
  /** The same for the code that leads to the ticket's page, line by line. */
  squares: string[];
}

interface PrintedPick {
  market: string;
  pick: string;
  odd: number;
}

export function slipOf(ticket: StoredTicket, language: string, address: string): PrintedSlip {
  const { uuid, code, created, systems, amounts, payin } = ticket;
  const matches = systems.flatMap((system) => system.matches);
  const isSystem = systems.some(({ hits, matches: { length } }) =>
    hits.some((hit) => hit < length),
  );
  return {
    uuid,
    code,
    created,
    kind: isSystem ? 'system' : picksOf(ticket).length > 1 ? 'combo' : 'single',
    matches: matches.map((match) => ({
      code: match.code,
      name: `${match.home} - ${match.away}`,
      kickOffTime: match.kickOffTime,
      picks: match.picks.map(({ groupName, caption, specialDisplay, odd }) => ({
        market: inLanguage(groupName, language),
        pick: [
          inLanguage(caption, language),
          ...(specialDisplay ? [`(${inLanguage(specialDisplay, language)})`] : []),
        ].join(' '),
        odd,
      })),
    })),
    totalOdd: amounts.maxTotalOdd,
    stake: payin,
    bonus: amounts.maxTotalBonus,
    tax: amounts.maxTotalWinTax,
    maxWin: amounts.possibleWin,
    bars: barsOf(code),
    squares: encodeQR(address, 'raw').map((line) => line.map(Number).join('')),
  };
}

function barsOf(text: string): string {
  const drawn: { encodings?: { data: string }[] } = {};
  JsBarcode(drawn, text, { format: 'CODE128' });
  return drawn.encodings?.map(({ data }) => data).join('') ?? '';
}
