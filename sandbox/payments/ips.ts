import encodeQR from 'qr';
import type { OvixResponse } from '../../app/platform/base/requests/ovix-response.ts';
import { movementId } from '../account/money-results.ts';
import type { Operator } from '../operator.ts';
import { Refusal, type Content } from '../server/api.ts';
import { text } from '../server/fields.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';
import { escape, standInPage } from '../server/stand-in-page.ts';
import { readHundredths, type Deposit } from './deposits.ts';
import { findRefusal } from './find-refusal.ts';
import { readAmount } from './read-amount.ts';

const texts = {
  scan: {
    sr: 'Skenirajte kod aplikacijom svoje banke, ili platite ovde.',
    en: 'Scan the code with the app of your bank, or pay here.',
  },
  amount: { sr: 'Iznos', en: 'Amount' },
  pay: { sr: 'Plati', en: 'Pay' },
  done: { sr: 'Vaša banka je izvršila nalog.', en: 'Your bank has carried out the order.' },
  over: {
    sr: 'Ovaj kod više ne važi. Ništa nije naplaćeno.',
    en: 'This code is no longer valid. Nothing was charged.',
  },
} satisfies Record<string, Localised>;

/** Instant payments: the player scans a code with the app of his bank, which reports the payment. */
export function ipsDomain(operator: Operator): void {
  const { api, accounts, deposits } = operator;
  const { moneyResults, players } = accounts;
  bankPages(operator);

  /** Begins an instant payment. `data` is its number, which the code for the bank contains. */
  api.post('/ovix/ips/deposit/create.json', (call): OvixResponse<string> => {
    const { uuid: player } = players.caller(call);
    const id = movementId(call);
    const { language, query } = call;
    const started = deposits.findStarted(id);
    if (started) return accepted('', started.uuid);
    const earlier = moneyResults.find<OvixResponse<string>>(id);
    if (earlier) return earlier;
    /** In units of the currency, such as "1500.5". */
    const amount = readHundredths(query.get('depositAmount')) ?? 0;
    const reason = findRefusal(
      operator,
      player,
      amount,
      'OVIX_IPS_DEPOSIT_MIN_AMOUNT',
      'OVIX_IPS_DEPOSIT_MAX_AMOUNT',
    );
    if (!reason) {
      return accepted('', deposits.begin(id, { player, method: 'ips', amount, language }).uuid);
    }
    const refusal = refused<string>(inLanguage(reason, language));
    moneyResults.save(id, refusal);
    return refusal;
  });
}

/** What the player sees in the app of his bank. */
function bankPages({ deposits, outside }: Operator): void {
  /** Payments that the bank has taken, but not reported. */
  const unreported = new Set<string>();

  const find = (uuid: string): Deposit => {
    const deposit = deposits.check(uuid);
    if (deposit?.method !== 'ips') throw new Refusal(404, 'There is no such payment');
    return deposit;
  };
  const canBePaid = ({ state, uuid }: Deposit) => state === 'open' && !unreported.has(uuid);
  const resultPage = ({ language, state, uuid }: Deposit): Content => {
    const isPaid = state === 'paid' || unreported.has(uuid);
    return standInPage(
      'IPS',
      `<p>${escape(inLanguage(texts[isPaid ? 'done' : 'over'], language))}</p>`,
    );
  };

  outside.open('frames', '/ips/pay/:uuid');
  // The code leads to this same page, so a phone in the same network can scan it and pay.
  outside.get('/ips/pay/:uuid', ({ headers, params, path, query }) => {
    const deposit = find(params['uuid']);
    if (!canBePaid(deposit)) return resultPage(deposit);
    const say = (name: keyof typeof texts) => escape(inLanguage(texts[name], deposit.language));
    const code = encodeQR(`http://${headers.host}${path}?${query}`, 'svg', { ecc: 'low' });
    const value = (name: string) => escape(query.get(name) ?? '');
    return standInPage(
      'IPS',
      `<div style="width: 12rem">${code}</div>
      <p>${say('scan')}</p>
      <form method="post">
        <label>${say('amount')} <input name="amount" type="number" required step="0.01"
          min="${value('min')}" max="${value('max')}" value="${value('amount')}"></label>
        <button>${say('pay')}</button>
      </form>`,
    );
  });
  outside.post('/ips/pay/:uuid', ({ body, params }) => {
    const deposit = find(params['uuid']);
    // The page may have stood open until the code was paid elsewhere, or until its time was over.
    if (!canBePaid(deposit)) return resultPage(deposit);
    const { uuid } = deposit;
    const amount = readAmount(text(body, 'amount'));
    const { result = 'paid', text: reason } = deposits.takeNext('ips') ?? {};
    if (result === 'no-answer') unreported.add(uuid);
    else {
      const end = {
        isPaid: result === 'paid',
        message: reason ? { en: reason } : undefined,
        amount,
      };
      // The bank reports each payment twice.
      for (let report = 0; report < 2; report++) deposits.finish(uuid, end);
    }
    return resultPage(find(uuid));
  });
}
