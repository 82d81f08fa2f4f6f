import { randomBytes } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { OvixResponse } from '../../app/platform/base/requests/ovix-response.ts';
import type { PayInReply } from '../../app/platform/payments/deposit-records.ts';
import type {
  MonriAnswer,
  MonriCancellation,
  MonriConfirmation,
  MonriOrder,
  MonriPayment,
} from '../../app/platform/payments/monri-records.ts';
import type { Accounts } from '../account/account-domain.ts';
import { movementId } from '../account/money-results.ts';
import type { Operator } from '../operator.ts';
import { Content, LostAnswer, Refusal, type Call } from '../server/api.ts';
import { optional, text } from '../server/fields.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';
import { cardTexts } from './card-page.ts';
import { readHundredths, type DepositEnd, type Deposits } from './deposits.ts';
import { findRefusal } from './find-refusal.ts';
import { ProviderMemory } from './provider-memory.ts';
import { readCard, type Card } from './test-cards.ts';

/** A payment that the provider expects. It pays once. */
interface Session {
  token: string;
  player: string;
  /** In hundredths. */
  amount: number;
  language: string;
  /** The deposit of the last try. */
  deposit?: string;
  /** The card for which the player is asked whether he confirms. */
  card?: Card;
}

/** The provider's card fields ask the player before they pay. */
interface Question {
  question: string;
  yes: string;
  no: string;
}

const alreadySent: Localised = {
  sr: 'Ova uplata je već poslata. Javićemo Vam kako se završila.',
  en: 'This payment has been sent already. We will tell you how it has ended.',
};

/** The payments that Monri expects. After a failed one, the player may try another card in the same session. */
class MonriPayments {
  private readonly operator: Operator;
  private readonly accounts: Accounts;
  private readonly deposits: Deposits;
  private readonly sessions: ProviderMemory<Session>;

  constructor(operator: Operator) {
    this.operator = operator;
    this.accounts = operator.accounts;
    this.deposits = operator.deposits;
    this.sessions = new ProviderMemory(operator.database, 'monri payment');
  }

  open(call: Call<MonriOrder>): OvixResponse<MonriPayment> {
    const { uuid: player, details } = this.accounts.players.caller(call);
    const { body, language } = call;
    const amount = readHundredths(text(body, 'amount')) ?? 0;
    const reason = findRefusal(
      this.operator,
      player,
      amount,
      'OVIX_MIN_EMS_REQUEST_AMOUNT',
      'OVIX_MAX_EMS_REQUEST_AMOUNT',
    );
    if (reason) return refused(inLanguage(reason, language));
    const clientSecret = randomBytes(24).toString('base64url');
    this.sessions.save({ token: clientSecret, player, amount, language });
    return accepted('', {
      clientSecret,
      address: details.street ?? null,
      zip: null,
      city: details.city ?? null,
      country: details.country,
      phone: details.phoneNumber ?? null,
      email: details.email,
      fullName: `${details.firstname} ${details.lastname}`,
    });
  }

  /** Null when the payment is expected. */
  expect(call: Call<MonriConfirmation>): PayInReply | null {
    const { moneyResults, players } = this.accounts;
    const { uuid: player } = players.caller(call);
    const id = movementId(call);
    if (this.deposits.stateOf(id) === null) return null;
    const known = moneyResults.find<PayInReply>(id);
    if (known) return known;
    const session = this.sessions.find(text(call.body, 'clientSecret'));
    const isOwn = session?.player === player;
    const reason = isOwn ? this.findReason(session) : cardTexts.expired;
    if (!isOwn || reason) {
      const refusal: PayInReply = refused(inLanguage(reason!, call.language));
      moneyResults.save(id, refusal);
      return refusal;
    }
    const { amount, language } = session;
    const { uuid } = this.deposits.begin(id, { player, method: 'monri', amount, language });
    this.sessions.save({ ...session, deposit: uuid, card: undefined });
    return null;
  }

  /** What the card fields send: first the card, then the player's answer when his bank has asked him. */
  pay({ body }: Call): MonriAnswer | Question {
    const session = this.findStarted(text(body, 'clientSecret'));
    const answer = optional(text, body, 'answer');
    if (answer && session.card) {
      const record = { paymentDisplay: session.card.masked };
      return this.end(session, { isPaid: answer === 'yes', record });
    }
    const card = readCard(text(body, 'number'));
    if (!card) throw new Refusal(400, 'No card has this number');
    return this.charge(session, card);
  }

  /** The text for a player who may not pay in this session, or not again. */
  private findReason({ deposit, player, amount }: Session): Localised | undefined {
    const isSent = deposit && ['open', 'paid'].includes(this.deposits.find(deposit)!.state);
    return isSent ? alreadySent : this.deposits.findReason(player, amount);
  }

  private findStarted(clientSecret: string): Session {
    const session = this.sessions.find(clientSecret);
    const isOpen = session?.deposit && this.deposits.find(session.deposit)?.state === 'open';
    if (!session || !isOpen) throw new Refusal(409, 'This payment is not expected');
    return session;
  }

  private charge(session: Session, card: Card): MonriAnswer | Question {
    const say = (name: keyof typeof cardTexts) => inLanguage(cardTexts[name], session.language);
    const next = this.deposits.takeNext('monri');
    const effect = next?.result ?? card.effect;
    if (effect === 'no-answer') throw new LostAnswer();
    if (effect === 'asks') {
      this.sessions.save({ ...session, card });
      return { question: say('question'), yes: say('yes'), no: say('no') };
    }
    const message = next?.text ? { en: next.text } : undefined;
    const record = { paymentDisplay: card.masked };
    if (effect === 'paid' || effect === 'declined') {
      return this.end(session, { isPaid: effect === 'paid', message, record });
    }
    this.end(session, { isPaid: false, message: message ?? cardTexts.fails, record });
    return { error: { message: message?.en ?? say('fails') } };
  }

  /** The provider reports each end to the operator twice, and then answers the card fields. */
  private end({ amount, deposit }: Session, end: DepositEnd): MonriAnswer {
    this.deposits.finish(deposit!, end);
    const { record, state } = this.deposits.finish(deposit!, end);
    const status = state === 'paid' ? 'approved' : 'declined';
    const created_at = record.requestDate;
    return { result: { status, amount, currency: 'RSD', order_number: deposit!, created_at } };
  }
}

/** Pay-ins with a card of which the provider Monri has the data. */
export function monriDomain(operator: Operator): void {
  const { api, outside } = operator;
  const { players } = operator.accounts;
  const payments = new MonriPayments(operator);

  /** Prepares a payment with the card fields of Monri. Nothing is charged yet. */
  api.post<MonriOrder>('/ovix/payments/monri/sessions', (call) => payments.open(call));
  /** Announces that the player pays now. Null when the payment is expected. */
  api.post<MonriConfirmation>('/ovix/payments/monri/confirmations', (call) =>
    payments.expect(call),
  );
  /** Says that the provider has not approved a payment. Only his own report ends it, so this is a reason to ask him. */
  api.post<MonriCancellation>('/ovix/payments/monri/cancellations', (call) => {
    players.caller(call);
    return accepted();
  });

  const field = readFileSync(join(import.meta.dirname, '../outside/monri-card.html'), 'utf8');
  outside.open('frames', '/monri/card');
  outside.get('/monri/card', () => new Content('text/html; charset=utf-8', field));
  outside.post('/monri/payments', (call) => payments.pay(call));
}
