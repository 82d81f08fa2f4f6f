import { numberOf, textOf } from '../../app/platform/base/settings.ts';
import type {
  AllSecureDebitReply,
  AllSecureSavedCardRecord,
} from '../../app/platform/payments/allsecure-records.ts';
import type { PayInReply } from '../../app/platform/payments/deposit-records.ts';
import { toAmount, toHundredths } from '../account/balances.ts';
import { movementId } from '../account/money-results.ts';
import { AllSecure } from '../outside/allsecure.ts';
import type { Operator } from '../operator.ts';
import { LostAnswer, Refusal, type Call, type Content } from '../server/api.ts';
import { text } from '../server/fields.ts';
import { inLanguage, money, type Localised } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';
import { standInPage } from '../server/stand-in-page.ts';
import { cardPage, cardTexts, wayBackPage } from './card-page.ts';
import { readHundredths, type Deposit } from './deposits.ts';
import type { Card } from './test-cards.ts';

const texts = {
  card: {
    sr: 'Podaci kartice više ne važe. Unesite ih ponovo.',
    en: 'The card data is no longer valid. Please enter it again.',
  },
  terms: {
    sr: 'Uplata karticom je besplatna. Novac je odmah na Vašem računu.',
    en: 'Paying in by card is free. The money is on your account at once.',
  },
  paid: { sr: 'Uplata je uspela', en: 'The payment was successful' },
} satisfies Record<string, Localised>;

/** Pay-ins with a card of which the provider AllSecure has the data. */
export function allSecureDomain(operator: Operator): void {
  const { api, accounts, deposits, outside } = operator;
  const { moneyResults, players, savedCards } = accounts;
  const provider = new AllSecure(operator);
  /** Where the card page leads the player back to, by deposit. */
  const waysBack = new Map<string, string>();
  /** Deposits about which the provider says nothing. */
  const silent = new Set<string>();

  const pageOf = (page: 'confirm' | 'receipt', uuid: string, { headers }: Call): string => {
    const script = new URL(textOf('allSecure.paymentJsScript', operator.configuration));
    // A phone in the same network knows this machine under another name.
    script.hostname = new URL(`http://${headers.host}`).hostname;
    return new URL(`/allsecure/${page}/${uuid}`, script).href;
  };

  /** What the first answer to a payment was, or would have been. */
  function repeat(id: string, call: Call): AllSecureDebitReply | undefined {
    const isOpen = deposits.stateOf(id) === null;
    const reply = moneyResults.find<PayInReply>(id);
    if (reply) {
      const { ovixResponseStatus, message, data } = reply;
      if (ovixResponseStatus !== 'OK') return refused(message);
      const actionUrl = pageOf('receipt', data?.uuid ?? '', call);
      return accepted(message, { actionType: 'FINISHED', actionUrl });
    }
    if (!isOpen) return undefined;
    const { uuid } = deposits.findStarted(id)!;
    if (silent.has(uuid)) throw new LostAnswer();
    return accepted('', { actionType: 'REDIRECT', actionUrl: pageOf('confirm', uuid, call) });
  }

  function takeCard(player: string, query: URLSearchParams): Card | undefined {
    const reference = query.get('referenceUuid');
    if (reference === null) return provider.takeCard(query.get('transactionToken') ?? '');
    const card = savedCards.of(player, 'allsecure').find(({ id }) => id === reference);
    return card && provider.takeRenewed(reference) ? card : undefined;
  }

  const isAllowed = (amount: number): boolean => {
    const limit = (name: 'MIN' | 'MAX') =>
      toHundredths(numberOf(`OVIX_ALLSECURE_${name}_DEPOSIT_AMOUNT`, operator.configuration) ?? 0);
    return amount >= limit('MIN') && amount <= limit('MAX');
  };

  function pay(id: string, call: Call): void {
    const { uuid: player } = players.caller(call);
    const { language, query } = call;
    const refuse = (reason: Localised) =>
      moneyResults.save(id, refused(inLanguage(reason, language)));
    const amount = readHundredths(query.get('amount'));
    if (!amount || !isAllowed(amount)) return refuse(cardTexts.amount);
    const reason = deposits.findReason(player, amount);
    if (reason) return refuse(reason);
    const card = takeCard(player, query);
    if (!card) return refuse(texts.card);

    const { uuid } = deposits.begin(id, { player, method: 'allsecure', amount, language });
    waysBack.set(uuid, query.get('redirectUrl') ?? '');
    if (query.get('withRegister') === 'true') savedCards.add(player, 'allsecure', card);
    const next = deposits.takeNext('allsecure');
    const effect = next?.result ?? card.effect;
    if (effect === 'no-answer') silent.add(uuid);
    if (effect === 'no-answer' || effect === 'asks') return;
    const hasFailed = effect === 'fails' || effect === 'error';
    deposits.finish(uuid, {
      isPaid: effect === 'paid',
      message: next?.text ? { en: next.text } : hasFailed ? cardTexts.fails : undefined,
      record: { paymentDisplay: card.masked },
    });
  }

  /** Pays in with a card whose data AllSecure has, or with a saved one. */
  api.post('/ovix/allsecure/debit.json', (call) => {
    const id = movementId(call);
    players.caller(call);
    if (!repeat(id, call)) pay(id, call);
    return repeat(id, call);
  });

  /** The cards that the player has saved with AllSecure. */
  api.get('/ovix/allsecure/getSavedCards.json', (call): AllSecureSavedCardRecord[] =>
    savedCards.of(players.caller(call).uuid, 'allsecure').map(({ id, masked, brand }) => ({
      cardNumber: masked,
      externalId: id,
      cardBrand: brand,
      paymentId: `payment-${id}`,
    })),
  );
  /** Forgets a saved card. */
  api.post('/ovix/allsecure/deleteCard.json', (call) => {
    const { uuid } = players.caller(call);
    const isRemoved = savedCards.remove(uuid, 'allsecure', call.query.get('referenceUuid') ?? '');
    return { OvixResponse: isRemoved ? accepted() : refused('') };
  });

  const find = (uuid: string): Deposit => {
    const deposit = deposits.find(uuid);
    if (!deposit) throw new Refusal(404, 'There is no such payment');
    return deposit;
  };
  const wayBack = (uuid: string, language: string): Content =>
    wayBackPage('AllSecure', language, waysBack.get(uuid));

  outside.get('/allsecure/terms', ({ query }) =>
    standInPage('AllSecure', `<p>${inLanguage(texts.terms, query.get('language') ?? '')}</p>`),
  );
  outside.get('/allsecure/receipt/:uuid', ({ params }) => {
    const { amount, language } = find(params['uuid']);
    const note = inLanguage(cardTexts.close, language);
    return standInPage(
      inLanguage(texts.paid, language),
      `<p><b>${money(toAmount(amount))}</b></p><p>${note}</p>`,
    );
  });
  outside.get('/allsecure/confirm/:uuid', ({ params }) => {
    const deposit = find(params['uuid']);
    // The player has come back with the browser's own button.
    if (deposit.state !== 'open') return wayBack(deposit.uuid, deposit.language);
    return cardPage('AllSecure', deposit);
  });
  outside.post('/allsecure/confirm/:uuid', ({ body, params }) => {
    const { language, uuid } = find(params['uuid']);
    const isPaid = text(body, 'answer') === 'yes';
    // The provider reports each end twice.
    for (let report = 0; report < 2; report++) deposits.finish(uuid, { isPaid });
    return wayBack(uuid, language);
  });
}
