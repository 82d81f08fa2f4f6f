import { randomUUID } from 'node:crypto';
import { listOf } from '../../app/platform/base/configuration/settings.ts';
import type { Operator } from '../operator.ts';
import type { Call, Content } from '../server/api.ts';
import { optional, text } from '../server/fields.ts';
import { inLanguage } from '../server/localised.ts';
import { escape, standInPage } from '../server/stand-in-page.ts';
import type { PaidElsewhere } from './deposits.ts';
import { readAmount } from './read-amount.ts';

/** One that takes a player's money and tells the operator about it. */
interface Taker {
  path: string;
  method: PaidElsewhere;
  title: string;
}

const takers: Taker[] = [
  { path: '/bank', method: 'bank-account', title: 'Payment order at a bank' },
  { path: '/shop-desk', method: 'betting-shop', title: 'Cash desk of a betting shop' },
  { path: '/vcash', method: 'vcash', title: 'VCash' },
];

/**
 * Pay-ins at a bank, at the desk of a betting shop and with VCash. Their reports may come late and several
 * times. The number of the payment tells the operator which ones he knows already.
 */
export function paidElsewhereDomain({
  accounts,
  configuration,
  deposits,
  outside,
}: Operator): void {
  const { players } = accounts;

  /** The operator's accounts as the client shows them, without the names of their banks. */
  const ownAccounts = () =>
    listOf('merchant_bank_accounts', configuration).map((entry) => entry.split(';')[1]);

  /** Books a payment, and says what has become of it. */
  function report({ method }: Taker, { body }: Call): string {
    // The reference on a payment order begins with its model.
    const code = text(body, 'player').replace(/\s/g, '').replace(/^00/, '');
    const player = players.withCode(code);
    const isOwnAccount = method !== 'bank-account' || ownAccounts().includes(text(body, 'account'));
    if (!player || !isOwnAccount)
      return 'The operator does not know this number. Nothing was paid.';
    const amount = readAmount(text(body, 'amount'));
    const payment = { player: player.uuid, method, amount, language: 'sr' };
    // With its method the number cannot be that of a movement that a client has started.
    const number = `${method} ${text(body, 'payment')}`;
    const { uuid, state } = deposits.begin(number, payment);
    if (state !== 'open')
      return 'The operator knows this payment already. Nothing was booked again.';
    const reason = deposits.findReason(player.uuid, amount);
    deposits.finish(uuid, { isPaid: true });
    if (reason) return `The operator sends the money back: ${inLanguage(reason, 'en')}`;
    deposits.announce(player.uuid, amount);
    return 'The money is on the account.';
  }

  const form = (taker: Taker, { query }: Call): Content =>
    standInPage(
      taker.title,
      `<form method="post">
        <input type="hidden" name="payment" value="${randomUUID()}">
        ${taker.method === 'bank-account' ? field('account', "Recipient's account", ownAccounts()[0]) : ''}
        ${field('player', 'Number of the player', query.get('player') ?? '')}
        ${field('amount', 'Amount', '500')}
        <p><label><input type="checkbox" name="late"> Tell the operator later</label></p>
        <button>Pay</button>
      </form>`,
    );

  for (const taker of takers) {
    outside.get(taker.path, (call) => form(taker, call));
    outside.post(taker.path, (call) => {
      const isLate = optional(text, call.body, 'late') !== undefined;
      const news = isLate ? 'Paid. The operator does not know yet.' : report(taker, call);
      const kept = ['payment', 'account', 'player', 'amount'].map((name) => {
        const value = escape(optional(text, call.body, name) ?? '');
        return `<input type="hidden" name="${name}" value="${value}">`;
      });
      return standInPage(
        taker.title,
        `<p role="status">${escape(news)}</p>
        <form method="post">${kept.join('')}
          <button>${isLate ? 'Tell the operator' : 'Tell the operator again'}</button>
        </form>
        <p><a href="${taker.path}">Another payment</a></p>`,
      );
    });
  }
}

const field = (name: string, label: string, value = ''): string =>
  `<p><label>${label} <input name="${name}" value="${escape(value)}" required></label></p>`;
