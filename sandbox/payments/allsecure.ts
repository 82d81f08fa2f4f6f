import { textOf } from '../../app/platform/base/configuration/settings.ts';
import type {
  AllSecureDebitReply,
  AllSecureSavedCardRecord,
} from '../../app/platform/payments/allsecure-records.ts';
import type { PayInReply } from '../../app/platform/payments/deposit-records.ts';
import { toAmount } from '../account/balances.ts';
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
import { findRefusal } from './find-refusal.ts';
import { ProviderMemory } from './provider-memory.ts';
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

/** Payments with a card whose data AllSecure has, or with a saved one. */
class AllSecurePayments {
  private readonly operator: Operator;
  private readonly provider: AllSecure;
  /** Where the card page leads the player back to, by deposit. */
  private readonly waysBack: ProviderMemory<{ token: string; address: string }>;
  /** Deposits about which the provider says nothing. */
  private readonly silent = new Set<string>();

  constructor(operator: Operator) {
    this.operator = operator;
    this.provider = new AllSecure(operator);
    this.waysBack = new ProviderMemory(operator.database, 'allsecure way back');
  }

  pay(call: Call): AllSecureDebitReply | undefined {
    const id = movementId(call);
    const { uuid: player } = this.operator.accounts.players.caller(call);
    if (!this.repeat(id, call)) this.begin(id, player, call);
    return this.repeat(id, call);
  }

  find(uuid: string): Deposit {
    const deposit = this.operator.deposits.find(uuid);
    if (deposit?.method !== 'allsecure') throw new Refusal(404, 'There is no such payment');
    return deposit;
  }

  leadBack({ uuid, language }: Deposit): Content {
    return wayBackPage('AllSecure', language, this.waysBack.find(uuid)?.address);
  }

  /** What the first answer to a payment was, or would have been. */
  private repeat(id: string, call: Call): AllSecureDebitReply | undefined {
    const { accounts, deposits } = this.operator;
    const isOpen = deposits.stateOf(id) === null;
    const reply = accounts.moneyResults.find<PayInReply>(id);
    if (reply) {
      const { ovixResponseStatus, message, data } = reply;
      if (ovixResponseStatus !== 'OK') return refused(message);
      const actionUrl = this.pageOf('receipt', data?.uuid ?? '', call);
      return accepted(message, { actionType: 'FINISHED', actionUrl });
    }
    if (!isOpen) return undefined;
    const { uuid } = deposits.findStarted(id)!;
    if (this.silent.has(uuid)) throw new LostAnswer();
    return accepted('', { actionType: 'REDIRECT', actionUrl: this.pageOf('confirm', uuid, call) });
  }

  private pageOf(page: 'confirm' | 'receipt', uuid: string, { headers }: Call): string {
    const script = new URL(textOf('allSecure.paymentJsScript', this.operator.configuration));
    // A phone in the same network knows this machine under another name.
    script.hostname = new URL(`http://${headers.host}`).hostname;
    return new URL(`/allsecure/${page}/${uuid}`, script).href;
  }

  private begin(id: string, player: string, { language, query }: Call): void {
    const { accounts, deposits } = this.operator;
    /** In units of the currency, such as "1500.5". */
    const amount = readHundredths(query.get('amount')) ?? 0;
    const reason = findRefusal(
      this.operator,
      player,
      amount,
      'OVIX_ALLSECURE_MIN_DEPOSIT_AMOUNT',
      'OVIX_ALLSECURE_MAX_DEPOSIT_AMOUNT',
    );
    const card = reason ? undefined : this.takeCard(player, query);
    if (!card) {
      accounts.moneyResults.save(id, refused(inLanguage(reason ?? texts.card, language)));
      return;
    }
    const { uuid } = deposits.begin(id, { player, method: 'allsecure', amount, language });
    /** Where the card page leads the player back to. Empty from an app, into which no address leads. */
    this.waysBack.save({ token: uuid, address: query.get('redirectUrl') ?? '' });
    /** "true" when the player wants to save the card. */
    const savesCard = query.get('withRegister') === 'true';
    if (savesCard) accounts.savedCards.add(player, 'allsecure', card);
    this.charge(uuid, card);
  }

  private takeCard(player: string, query: URLSearchParams): Card | undefined {
    /** The `externalId` of a saved card. */
    const reference = query.get('referenceUuid');
    /** Under which AllSecure has the data of a new card. */
    const token = query.get('transactionToken') ?? '';
    if (reference === null) return this.provider.takeCard(token);
    const cards = this.operator.accounts.savedCards.of(player, 'allsecure');
    const card = cards.find(({ id }) => id === reference);
    return card && this.provider.takeRenewed(reference) ? card : undefined;
  }

  /** The deposit stays open while the provider asks the player, or says nothing. */
  private charge(uuid: string, card: Card): void {
    const { deposits } = this.operator;
    const next = deposits.takeNext('allsecure');
    const effect = next?.result ?? card.effect;
    if (effect === 'no-answer') this.silent.add(uuid);
    if (effect === 'no-answer' || effect === 'asks') return;
    const hasFailed = effect === 'fails' || effect === 'error';
    deposits.finish(uuid, {
      isPaid: effect === 'paid',
      message: next?.text ? { en: next.text } : hasFailed ? cardTexts.fails : undefined,
      record: { paymentDisplay: card.masked },
    });
  }
}

/** Pay-ins with a card of which the provider AllSecure has the data. */
export function allSecureDomain(operator: Operator): void {
  const { api } = operator;
  const { players, savedCards } = operator.accounts;
  const payments = new AllSecurePayments(operator);
  providerPages(operator, payments);

  /** Pays in with a card whose data AllSecure has, or with a saved one. */
  api.post('/ovix/allsecure/debit.json', (call) => payments.pay(call));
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
    /** The `externalId` of the card. */
    const isRemoved = savedCards.remove(uuid, 'allsecure', call.query.get('referenceUuid') ?? '');
    return { OvixResponse: isRemoved ? accepted() : refused('') };
  });
}

function providerPages({ deposits, outside }: Operator, payments: AllSecurePayments): void {
  const pages = ['terms', 'receipt/:uuid', 'confirm/:uuid'];
  outside.open('frames', ...pages.map((page) => `/allsecure/${page}`));
  outside.get('/allsecure/terms', ({ query }) =>
    standInPage('AllSecure', `<p>${inLanguage(texts.terms, query.get('language') ?? '')}</p>`),
  );
  outside.get('/allsecure/receipt/:uuid', ({ params }) => {
    const { amount, language } = payments.find(params['uuid']);
    const note = inLanguage(cardTexts.close, language);
    return standInPage(
      inLanguage(texts.paid, language),
      `<p><b>${money(toAmount(amount))}</b></p><p>${note}</p>`,
    );
  });
  outside.get('/allsecure/confirm/:uuid', ({ params }) => {
    const deposit = payments.find(params['uuid']);
    // The player has come back with the browser's own button.
    if (deposit.state !== 'open') return payments.leadBack(deposit);
    return cardPage('AllSecure', deposit);
  });
  outside.post('/allsecure/confirm/:uuid', ({ body, params }) => {
    const deposit = payments.find(params['uuid']);
    // The player has come back with the browser's own button, to answer once more.
    if (deposit.state === 'failed') return payments.leadBack(deposit);
    const isPaid = text(body, 'answer') === 'yes';
    // The provider reports each end twice.
    for (let report = 0; report < 2; report++) deposits.finish(deposit.uuid, { isPaid });
    return payments.leadBack(deposit);
  });
}
