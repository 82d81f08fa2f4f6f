import { randomBytes } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { OvixResponse } from '../../app/platform/base/ovix-response.ts';
import type { PayInReply } from '../../app/platform/payments/deposit-records.ts';
import type {
  MonriAnswer,
  MonriCancellation,
  MonriConfirmation,
  MonriOrder,
  MonriPayment,
} from '../../app/platform/payments/monri-records.ts';
import { movementId } from '../account/money-results.ts';
import type { Operator } from '../operator.ts';
import { Content, LostAnswer, Refusal, type Call } from '../server/api.ts';
import { optional, text } from '../server/fields.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';
import { cardTexts } from './card-page.ts';
import { readHundredths, type DepositEnd } from './deposits.ts';
import { readCard, type Card } from './test-cards.ts';

/** A payment that the provider expects. It pays once. */
interface Session {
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

const notExpected: Localised = {
  sr: 'Ova uplata je već poslata. Javićemo Vam kako se završila.',
  en: 'This payment has been sent already. We will tell you how it has ended.',
};

/** Pay-ins with a card of which the provider Monri has the data. */
export function monriDomain({ api, accounts, deposits, outside }: Operator): void {
  const { moneyResults, players } = accounts;
  const sessions = new Map<string, Session>();

  /** Prepares a payment with the card fields of Monri. Nothing is charged yet. */
  api.post<MonriOrder>('/ovix/payments/monri/sessions', (call): OvixResponse<MonriPayment> => {
    const { uuid: player, details } = players.caller(call);
    const { body, language } = call;
    const amount = readHundredths(text(body, 'amount'));
    const reason = amount ? deposits.findReason(player, amount) : cardTexts.amount;
    if (!amount || reason) return refused(inLanguage(reason!, language));
    const clientSecret = randomBytes(24).toString('base64url');
    sessions.set(clientSecret, { player, amount, language });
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
  });

  const hasEnded = ({ deposit }: Session) =>
    !deposit || !['open', 'paid'].includes(deposits.find(deposit)!.state);

  /** Announces that the player pays now. Null when the payment is expected. */
  api.post<MonriConfirmation>('/ovix/payments/monri/confirmations', (call): PayInReply | null => {
    const { uuid: player } = players.caller(call);
    const id = movementId(call);
    if (deposits.stateOf(id) === null) return null;
    const known = moneyResults.find<PayInReply>(id);
    if (known) return known;
    const session = sessions.get(text(call.body, 'clientSecret'));
    const isExpected = session?.player === player && hasEnded(session);
    const reason = isExpected ? deposits.findReason(player, session.amount) : notExpected;
    if (!isExpected || reason) {
      const refusal: PayInReply = refused(inLanguage(reason!, call.language));
      moneyResults.save(id, refusal);
      return refusal;
    }
    const { amount, language } = session;
    session.deposit = deposits.begin(id, { player, method: 'monri', amount, language }).uuid;
    return null;
  });
  /** Says that the provider has not approved a payment. The provider reports it as well. */
  api.post<MonriCancellation>('/ovix/payments/monri/cancellations', (call) => {
    const { uuid: player } = players.caller(call);
    const deposit = deposits.find(text(call.body, 'orderNumber'));
    if (deposit?.player !== player) throw new Refusal(404, 'There is no such payment');
    deposits.finish(deposit.uuid, { isPaid: false });
    return accepted();
  });

  const field = readFileSync(join(import.meta.dirname, '../outside/monri-card.html'), 'utf8');
  outside.get('/monri/card', () => new Content('text/html; charset=utf-8', field));

  /** The provider reports each end to the operator twice, and then answers the card fields. */
  function end({ amount, deposit }: Session, { isPaid, message, record }: DepositEnd): MonriAnswer {
    deposits.finish(deposit!, { isPaid, message, record });
    const { record: ended, state } = deposits.finish(deposit!, { isPaid, message, record });
    const status = state === 'paid' ? 'approved' : 'declined';
    const created_at = ended.requestDate;
    return { result: { status, amount, currency: 'RSD', order_number: deposit!, created_at } };
  }

  const findSession = ({ body }: Call): Session => {
    const session = sessions.get(text(body, 'clientSecret'));
    const isOpen = session?.deposit && deposits.find(session.deposit)?.state === 'open';
    if (!session || !isOpen) throw new Refusal(409, 'This payment is not expected');
    return session;
  };
  outside.post('/monri/payments', (call): MonriAnswer | Question => {
    const session = findSession(call);
    const { language } = session;
    const say = (name: keyof typeof cardTexts) => inLanguage(cardTexts[name], language);
    const answer = optional(text, call.body, 'answer');
    if (answer && session.card) {
      return end(session, {
        isPaid: answer === 'yes',
        record: { paymentDisplay: session.card.masked },
      });
    }
    const card = readCard(text(call.body, 'number'));
    if (!card) throw new Refusal(400, 'No card has this number');
    const next = deposits.takeNext('monri');
    const effect = next?.result ?? card.effect;
    if (effect === 'no-answer') throw new LostAnswer();
    if (effect === 'asks') {
      session.card = card;
      return { question: say('question'), yes: say('yes'), no: say('no') };
    }
    const message = next?.text ? { en: next.text } : undefined;
    const record = { paymentDisplay: card.masked };
    if (effect === 'paid' || effect === 'declined') {
      return end(session, { isPaid: effect === 'paid', message, record });
    }
    end(session, { isPaid: false, message: message ?? cardTexts.fails, record });
    return { error: { message: message?.en ?? say('fails') } };
  });
}
