import { toAmount } from '../account/balances.ts';
import type { Operator } from '../operator.ts';
import { refuseStrangers, type Content } from '../server/api.ts';
import { optional, text } from '../server/fields.ts';
import { money } from '../server/localised.ts';
import { escape, standInPage } from '../server/stand-in-page.ts';
import type { WithdrawalMethod } from './withdrawals.ts';

/** Where players get their money. */
interface Desk {
  path: string;
  method: WithdrawalMethod;
  title: string;
}

const desks: Desk[] = [
  { path: '/payouts', method: 'bank-account', title: 'Payouts of a bank' },
  { path: '/shop-payouts', method: 'betting-shop', title: 'Payouts at a betting shop' },
  { path: '/atm', method: 'atm', title: 'ATM' },
];

const answers = `<p><label><input type="checkbox" name="late"> Tell the operator later</label></p>
  <button name="answer" value="paid">Pay out</button>
  <button name="answer" value="refused">Send back</button>`;

/**
 * The bank, the betting shop and the ATM that pay withdrawals, or send the money back. They may report late
 * and several times. The bank has a list; the others ask for the player's code.
 */
export function payoutDesksDomain({ accounts, outside, withdrawals }: Operator): void {
  /** Tells the operator, and says what has come of it. `key` is an id or a code. */
  function report({ method }: Desk, key: string, isPaid: boolean, isLate: boolean): string {
    const withdrawal = withdrawals.find(key);
    // An unknown key ends here too, since `undefined` equals no method. A withdrawal for the ATM
    // cannot be paid at the bank.
    if (withdrawal?.method !== method) return 'There is no such withdrawal here. Nothing was paid.';
    const { uuid, player, amount, state } = withdrawal;
    // Stops a repeated report: once a withdrawal is closed, the player has no open one or a newer
    // one with another uuid.
    if (withdrawals.findOpen(player)?.uuid !== uuid) {
      return 'The operator knows this already. Nothing was booked again.';
    }
    // After a late payout only one step is left, the report that it was paid. Sending back now
    // would give the player the money twice.
    if (state === 'handed-out' && (isLate || !isPaid)) {
      return 'The player has this money already. Nothing was paid or sent back.';
    }
    if (isLate) {
      // A late refusal changes nothing yet; the next POST, without `late`, sends the money back.
      if (isPaid) withdrawals.handOut(uuid);
      return 'Done. The operator does not know yet.';
    }
    if (isPaid) {
      return withdrawals.payOut(uuid)
        ? `Paid out: ${money(toAmount(amount))}`
        : 'There is too little money on the account. Nothing was paid.';
    }
    withdrawals.sendBack(uuid);
    return 'The money is back on the account.';
  }

  const waiting = (): string =>
    withdrawals
      .listOpen('bank-account')
      .map(
        ({ uuid, player, amount, account }) => `<article>
          <h2>${escape(money(toAmount(amount)))}</h2>
          <p>${escape(accounts.players.get(player).username)}, ${escape(account)}</p>
          <form method="post">
            <input type="hidden" name="withdrawal" value="${uuid}">
            ${answers}
          </form>
        </article>`,
      )
      .join('\n') || '<p>Nobody waits for money.</p>';

  // Uses the field name `withdrawal` like the bank's list, so one POST handler takes both a typed
  // code and a uuid.
  const codeForm = `<form method="post">
    <p><label>Code <input name="withdrawal" autocomplete="off" required></label></p>
    ${answers}
  </form>`;

  for (const desk of desks) {
    const { path, method, title } = desk;
    outside.get(path, (call): Content => {
      refuseStrangers(call);
      return standInPage(title, method === 'bank-account' ? waiting() : codeForm);
    });
    outside.post(path, (call): Content => {
      refuseStrangers(call);
      const [key, answer] = ['withdrawal', 'answer'].map((name) => text(call.body, name));
      const isLate = optional(text, call.body, 'late') !== undefined;
      const news = report(desk, key, answer === 'paid', isLate);
      return standInPage(
        title,
        `<p role="status">${escape(news)}</p>
        <form method="post">
          <input type="hidden" name="withdrawal" value="${escape(key)}">
          <button name="answer" value="${escape(answer)}">
            ${isLate ? 'Tell the operator' : 'Tell the operator again'}
          </button>
        </form>
        <p><a href="${path}">Back</a></p>`,
      );
    });
  }
}
