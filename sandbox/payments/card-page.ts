import { toAmount } from '../account/balances.ts';
import type { Content } from '../server/api.ts';
import { inLanguage, money, type Localised } from '../server/localised.ts';
import { escape, standInPage } from '../server/stand-in-page.ts';
import type { Deposit } from './deposits.ts';

/** Texts that all card systems use. */
export const cardTexts = {
  expired: {
    sr: 'Ova uplata je istekla. Počnite ponovo.',
    en: 'This payment has expired. Please start again.',
  },
  fails: {
    sr: 'Kartica je blokirana. Obratite se svojoj banci.',
    en: 'The card is blocked. Please ask your bank.',
  },
  question: { sr: 'Potvrđujete li ovu uplatu?', en: 'Do you confirm this payment?' },
  yes: { sr: 'Da, potvrđujem', en: 'Yes, I confirm' },
  no: { sr: 'Ne', en: 'No' },
  back: { sr: 'Vraćamo Vas nazad…', en: 'Leading you back…' },
  close: { sr: 'Možete da zatvorite ovu stranicu.', en: 'You may close this page.' },
} satisfies Record<string, Localised>;

/** Asks the player about a payment. The form answers to `action` with "yes" or "no". */
export function cardPage(provider: string, { amount, language }: Deposit, action = ''): Content {
  const say = (name: keyof typeof cardTexts) => escape(inLanguage(cardTexts[name], language));
  return standInPage(
    provider,
    `<p>${money(toAmount(amount))}</p><p>${say('question')}</p>
    <form method="post" action="${escape(action)}">
      <button name="answer" value="yes">${say('yes')}</button>
      <button name="answer" value="no">${say('no')}</button>
    </form>`,
  );
}

/** Leads the player back to the client. Without an address he closes the page himself. */
export function wayBackPage(provider: string, language: string, address?: string): Content {
  const leads = address ? `<meta http-equiv="refresh" content="0;url=${escape(address)}">` : '';
  const note = inLanguage(address ? cardTexts.back : cardTexts.close, language);
  return standInPage(provider, `<p>${escape(note)}</p>${leads}`);
}
