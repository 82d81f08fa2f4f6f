import type { SlipMatch } from '../../app/platform/ticket/bet-slip.ts';
import type { RefusalReason } from '../../app/platform/ticket/placement.ts';
import type { SlipFault } from '../../app/platform/ticket/slip-checks.ts';
import type { TicketRules } from '../../app/platform/ticket/ticket-rules.ts';
import { money, type Localised } from '../server/localised.ts';
import { accountOf, type StoredTicket } from './stored-ticket.ts';

export interface Refused {
  reason: RefusalReason;
  text: Localised;
}

export function placed(ticket: StoredTicket): Localised {
  const sr = `Tiket ${ticket.code} je uplaćen. Srećno!`;
  const en = `Your ticket ${ticket.code} is placed. Good luck!`;
  if (accountOf(ticket) === 'cash') return { sr, en };
  return {
    sr: `${sr} Dobitak ide na Vaš bonus račun.`,
    en: `${en} Any win goes to your bonus account.`,
  };
}

/** Reasons to refuse a ticket that have nothing to do with its picks. */
export const refusals = {
  registration: {
    sr: 'Završite registraciju da biste uplatili tiket.',
    en: 'Finish your registration to place a bet.',
  },
  approval: {
    sr: 'Vaša registracija još čeka odobrenje.',
    en: 'Your registration still waits for approval.',
  },
  balance: {
    sr: 'Na računu nema dovoljno novca za ovu uplatu.',
    en: 'There is not enough money on your account for this stake.',
  },
  freeBet: {
    sr: 'Na bonus računu nema dovoljno novca za ovu uplatu.',
    en: 'There is not enough money on your bonus account for this stake.',
  },
  gift: { sr: 'Nemate poklon tiket.', en: 'You have no gift ticket.' },
  liveExpress: {
    sr: 'Ekspres tiket ne može da sadrži mečeve uživo.',
    en: 'An express ticket cannot hold live matches.',
  },
  /** Names of matches that have left the offer are not known here. The slip shows which one it is. */
  matchGone: {
    sr: 'Jedan meč sa tiketa više nije u ponudi. Tiket nije uplaćen.',
    en: 'A match on your ticket is no longer on offer. The ticket was not placed.',
  },
  tooLate: {
    sr: 'Vreme za odgovor je isteklo. Tiket nije uplaćen.',
    en: 'The time to answer is over. The ticket was not placed.',
  },
  notAgreed: {
    sr: 'Izmenjeni tiket više nije u ponudi. Ovaj zahtev nije naplaćen.',
    en: 'The changed ticket is no longer on offer. Nothing was charged for this request.',
  },
  neverArrived: {
    sr: 'Tiket nije uplaćen: zahtev nije stigao do nas. Novac je i dalje na Vašem računu.',
    en: 'The ticket was not placed: your request never reached us. The money is still on your account.',
  },
} satisfies Record<string, Localised>;

export const oddsClosed = (match: string): Localised => ({
  sr: `${match}: kvota je zatvorena.`,
  en: `${match}: the odds are closed.`,
});

export const oddsMoved = (pick: string, odd: number, newOdd: number): Localised => ({
  sr: `${pick}: kvota je sada ${newOdd.toFixed(2)}, a bila je ${odd.toFixed(2)}.`,
  en: `${pick}: the odds are ${newOdd.toFixed(2)} now, and were ${odd.toFixed(2)}.`,
});

type Describe = (rules: TicketRules, match: string, needed: number | string) => Localised;

const faults: Record<SlipFault, Describe> = {
  'stake-too-low': ({ minPayin }) => ({
    sr: `Najmanja uplata je ${money(minPayin)}.`,
    en: `The lowest stake is ${money(minPayin)}.`,
  }),
  'stake-too-high': ({ maxPayin = 0 }) => ({
    sr: `Najveća uplata je ${money(maxPayin)}.`,
    en: `The highest stake is ${money(maxPayin)}.`,
  }),
  'too-many-matches': ({ maxMatches }) => ({
    sr: `Najveći broj mečeva na tiketu: ${maxMatches}.`,
    en: `Most matches on one ticket: ${maxMatches}.`,
  }),
  'too-many-combinations': ({ maxCombinations }) => ({
    sr: `Najveći broj kombinacija na tiketu: ${maxCombinations}.`,
    en: `Most combinations on one ticket: ${maxCombinations}.`,
  }),
  'match-needs-more-matches': (_rules, match, needed) => ({
    sr: `${match}: najmanji broj mečeva na tiketu je ${needed}.`,
    en: `${match}: the least number of matches on the ticket is ${needed}.`,
  }),
  'closed-odd': (_rules, match) => oddsClosed(match),
  'match-twice': (_rules, match) => ({
    sr: `${match}: na tiketu je još jedna opklada na isti meč. Uklonite jednu.`,
    en: `${match}: another bet on the ticket is on the same match. Remove one.`,
  }),
  'changed-odd': (_rules, match) => ({
    sr: `${match}: kvota je promenjena.`,
    en: `${match}: the odds have changed.`,
  }),
  'no-combination': () => ({
    sr: 'Izaberite broj pogodaka u svakom sistemu.',
    en: 'Choose the number of hits in each system.',
  }),
  'gift-does-not-fit': () => ({
    sr: 'Tiket ne ispunjava uslove poklona.',
    en: 'The ticket does not meet the conditions of the gift.',
  }),
};

export function describeFault(
  { fault, match }: { fault: SlipFault; match?: SlipMatch },
  rules: TicketRules,
): Localised {
  if (match && !match.home) return refusals.matchGone;
  const { home, away, conditions = 0 } = match ?? {};
  return faults[fault](rules, `${home} - ${away}`, conditions);
}

export const cashOutTexts = {
  neverArrived: {
    sr: 'Tiket nije isplaćen: zahtev nije stigao do nas. Tiket i dalje važi.',
    en: 'Your ticket is not cashed out: the request never reached us. The ticket is still valid.',
  },
  over: {
    sr: 'Ova ponuda za isplatu više ne važi. Ponovo otvorite tiket da vidite ima li nove.',
    en: 'This cash-out offer is over. Open the ticket again to see whether there is a new one.',
  },
  paidBefore: (code: string): Localised => ({
    sr: `Tiket ${code} je već isplaćen.`,
    en: `Your ticket ${code} was cashed out already.`,
  }),
  paid: (code: string, amount: string): Localised => ({
    sr: `Tiket ${code} je isplaćen: ${amount}.`,
    en: `Your ticket ${code} is cashed out: ${amount}.`,
  }),
  paidAsBonus: (code: string, amount: string): Localised => ({
    sr: `Tiket ${code} je isplaćen na Vaš bonus račun: ${amount}.`,
    en: `Your ticket ${code} is cashed out to your bonus account: ${amount}.`,
  }),
};

export const checkTexts = {
  unknown: { sr: 'Ne postoji tiket sa ovom šifrom.', en: 'There is no ticket with this code.' },
  wrongPin: { sr: 'PIN nije ispravan.', en: 'The PIN is not right.' },
};
