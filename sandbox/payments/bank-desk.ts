/*
 * Plays the bank for withdrawals on two routes. The list page shows each open bank account order
 * with a form, and posting that form either pays the order out or sends the money back through
 * `withdrawals`. No state is kept here between requests: the uuid and the answer travel in the
 * forms.
 */
import { toAmount } from '../account/balances.ts';
import type { Operator } from '../operator.ts';
import { refuseStrangers } from '../server/api.ts';
import { optional, text } from '../server/fields.ts';
import { money } from '../server/localised.ts';
import { escape, standInPage } from '../server/stand-in-page.ts';

/**
 * The bank that pays withdrawals into the players' bank accounts, or sends the money back. It may report late
 * and several times.
 */
export function bankDeskDomain({ accounts, outside, withdrawals }: Operator): void {
  function report(uuid: string, isPaid: boolean): string {
    // A falsy result counts as an order that had already ended, so a repeated report gets a
    // message instead of an error.
    const ended = isPaid ? withdrawals.payOut(uuid) : withdrawals.sendBack(uuid);
    if (!ended) return 'The operator knows this already. Nothing was booked again.';
    return isPaid ? 'The money is at the bank.' : 'The money is back on the account.';
  }

  outside.get('/payouts', (call) => {
    refuseStrangers(call);
    const orders = withdrawals.listOpen('bank-account').map(
      ({ uuid, player, amount, account }) => `<article>
        <h2>${escape(money(toAmount(amount)))}</h2>
        <p>${escape(accounts.players.get(player).username)}, ${escape(account)}</p>
        <form method="post">
          <input type="hidden" name="uuid" value="${uuid}">
          <p><label><input type="checkbox" name="late"> Tell the operator later</label></p>
          <button name="answer" value="paid">Pay out</button>
          <button name="answer" value="refused">Send back</button>
        </form>
      </article>`,
    );
    // Without orders the join gives an empty string, which is falsy, so the fallback text appears.
    return standInPage('Payouts of a bank', orders.join('\n') || '<p>Nobody waits for money.</p>');
  });
  outside.post('/payouts', (call) => {
    refuseStrangers(call);
    const [uuid, answer] = ['uuid', 'answer'].map((name) => text(call.body, name));
    // Browsers leave an unticked checkbox out of the form, so mere presence means late. The form
    // below has no such field, so its button reports at once.
    const isLate = optional(text, call.body, 'late') !== undefined;
    // Every answer except "paid" sends the money back.
    const news = isLate ? 'Done. The operator does not know yet.' : report(uuid, answer === 'paid');
    return standInPage(
      'Payouts of a bank',
      `<p role="status">${news}</p>
      <form method="post">
        <input type="hidden" name="uuid" value="${escape(uuid)}">
        <button name="answer" value="${escape(answer)}">
          ${isLate ? 'Tell the operator' : 'Tell the operator again'}
        </button>
      </form>
      <p><a href="/payouts">Back to the list</a></p>`,
    );
  });
}
