import { randomBytes, randomInt, randomUUID } from 'node:crypto';
import type { OvixResponse } from '../../app/platform/base/ovix-response.ts';
import type { DepositRequest, PayInReply } from '../../app/platform/payments/deposit-records.ts';
import type {
  PaytenAuthentication,
  PaytenAuthenticationReply,
  PaytenOrder,
  PaytenPayment,
  PaytenSession,
  PaytenSessionReply,
  SavedCardRequest,
} from '../../app/platform/payments/payten-records.ts';
import { movementId } from '../account/money-results.ts';
import type { Operator } from '../operator.ts';
import { Payten } from '../outside/payten.ts';
import { LostAnswer, Refusal, type Call } from '../server/api.ts';
import { flag, optional, text } from '../server/fields.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';
import { standInPage } from '../server/stand-in-page.ts';
import { cardPage, cardTexts, wayBackPage } from './card-page.ts';
import { readHundredths } from './deposits.ts';
import { asksForConfirmation, readCard, type Card } from './test-cards.ts';

/** A payment that the provider expects. It pays once. */
interface Session {
  depositUuid: string;
  player: string;
  /** In hundredths. */
  amount: number;
  savesCard: boolean;
  language: string;
  /** The application shows the card page in a window of its own, which does not lead back. */
  isApplication: boolean;
  /** The card for which the player is asked on the card page, and where that page leads back to. */
  card?: Card;
  client?: string;
}

const staleSession: Localised = {
  sr: 'Ova uplata je istekla. Počnite ponovo.',
  en: 'This payment has expired. Please start again.',
};
const longestEncrypted = 1000;

/** Pay-ins with a card of which the client has the data, but sends them only encrypted. */
export function paytenDomain(operator: Operator): void {
  const { api, accounts, deposits, outside } = operator;
  const { moneyResults, players, savedCards } = accounts;
  const provider = new Payten(operator);
  const sessions = new Map<string, Session>();

  const cardsOf = (player: string) => savedCards.of(player, 'payten');
  const findCard = (player: string, masked: string) =>
    cardsOf(player).find((card) => card.masked === masked);

  /** The masked numbers of the cards that the player has saved. */
  api.get('/ovix/payments/payten/cards', (call) =>
    cardsOf(players.caller(call).uuid).map(({ masked }) => masked),
  );
  /** Forgets a saved card, and tells which are left. */
  api.post<SavedCardRequest>('/ovix/payments/payten/cards/removal', (call) => {
    const { uuid } = players.caller(call);
    const card = findCard(uuid, text(call.body, 'card'));
    if (!card) throw new Refusal(404, 'There is no such card');
    savedCards.remove(uuid, 'payten', card.id);
    return cardsOf(uuid).map(({ masked }) => masked);
  });
  /** The token with which a saved card pays. */
  api.post<SavedCardRequest>('/ovix/payments/payten/cards/token', (call): OvixResponse<string> => {
    const card = findCard(players.caller(call).uuid, text(call.body, 'card'));
    return card ? accepted('', card.id) : refused('');
  });

  /** Opens a payment with Payten. Nothing is charged yet. */
  api.post<PaytenOrder>('/ovix/payments/payten/sessions', (call): PaytenSessionReply => {
    const { uuid: player } = players.caller(call);
    const { body, language } = call;
    const amount = readHundredths(text(body, 'amount'));
    const reason = amount ? deposits.findReason(player, amount) : cardTexts.amount;
    if (!amount || reason) return { OvixResponse: refused(inLanguage(reason!, language)) };
    const sessionToken = randomBytes(24).toString('base64url');
    const depositUuid = randomUUID();
    sessions.set(sessionToken, {
      ...{ depositUuid, player, amount, language },
      savesCard: flag(body, 'saveCard'),
      isApplication: text(body, 'appPlatform') === 'mobile-app',
    });
    return { OvixResponse: accepted('', { sessionToken, depositUuid }) };
  });

  /** The session of this request; undefined when it belongs to another player or has paid already. */
  function findSession(call: Call): Session | undefined {
    const { uuid } = players.caller(call);
    const session = sessions.get(text(call.body, 'sessionToken'));
    const isOpen = session && !deposits.find(session.depositUuid);
    return isOpen && session.player === uuid ? session : undefined;
  }

  /** Whether the bank wants to ask the player on its card page. */
  api.post<PaytenAuthentication>(
    '/ovix/payments/payten/authentication',
    (call): PaytenAuthenticationReply => {
      if (!findSession(call))
        return { OvixResponse: refused(inLanguage(staleSession, call.language)) };
      const asks = asksForConfirmation(text(call.body, 'firstDigits', 6));
      return { OvixResponse: accepted('', String(asks)) };
    },
  );

  /**
   * What the operator has answered to this movement, or decides now. Null while the player or his bank still
   * has to answer.
   */
  function answer(call: Call, pay: (session: Session, id: string) => void): PayInReply | null {
    players.caller(call);
    const id = movementId(call);
    const isNew = deposits.stateOf(id) !== null && !moneyResults.find(id);
    if (isNew) {
      const session = findSession(call);
      const reason = session ? deposits.findReason(session.player, session.amount) : staleSession;
      if (!session || reason) {
        moneyResults.save(id, refused(inLanguage(reason!, call.language)));
      } else pay(session, id);
    }
    return moneyResults.find<PayInReply>(id) ?? null;
  }

  const begin = ({ depositUuid: uuid, player, amount, language }: Session, id: string) =>
    deposits.begin(id, { uuid, player, method: 'payten', amount, language });

  function finish(session: Session, card: Card, isPaid: boolean, message?: Localised): void {
    if (isPaid && session.savesCard) savedCards.add(session.player, 'payten', card);
    deposits.finish(session.depositUuid, { isPaid, message, record: bankAnswer(card, isPaid) });
  }

  function readNewCard(body: unknown): Card {
    const data = provider.decrypt(text(body, 'encryptedData', longestEncrypted));
    const card = readCard(text(data, 'digits'));
    if (!card) throw new Refusal(400, 'No card has this number');
    return card;
  }

  function readSavedCard(player: string, token: string, body: unknown): Card {
    provider.decrypt(text(body, 'encryptedCvv', longestEncrypted));
    const card = cardsOf(player).find(({ id }) => id === token);
    if (!card) throw new Refusal(400, 'There is no such card');
    return card;
  }

  /** Pays in with encrypted card data. Null while the bank has not answered. */
  api.post<PaytenPayment>('/ovix/payments/payten/deposits', (call) =>
    answer(call, (session, id) => {
      const token = optional(text, call.body, 'cardToken');
      const card = token ? readSavedCard(session.player, token, call.body) : readNewCard(call.body);
      const next = deposits.takeNext('payten');
      const effect = next?.result ?? card.effect;
      const message = next?.text === undefined ? undefined : { en: next.text };
      if (effect === 'fails' || effect === 'error') {
        // The session stays open: the player may try another card.
        const reason = inLanguage(message ?? cardTexts.fails, call.language);
        return moneyResults.save(id, refused(reason));
      }
      begin(session, id);
      if (effect === 'no-answer') throw new LostAnswer();
      finish(session, card, effect !== 'declined', message);
    }),
  );
  /** Announces that the player is led to the card page now. Null while he has to answer there. */
  api.post<PaytenSession>('/ovix/payments/payten/confirmations', (call) =>
    answer(call, (session, id) => void begin(session, id)),
  );

  const onCardPage = ({ params }: Call) => {
    const session = sessions.get(params['token']);
    const deposit = session && deposits.find(session.depositUuid);
    if (!deposit) throw new Refusal(404, 'There is no such payment');
    return { session, deposit };
  };
  const leadBack = ({ depositUuid, client, language }: Session, isPaid: boolean) => {
    const path = `/${language}/bank-payin/card-payment/${isPaid ? 'success' : 'error'}`;
    return wayBackPage('Payten', language, client && `${client}${path}?uuid=${depositUuid}`);
  };
  outside.post('/payten/card-page/:token', (call) => {
    const { session, deposit } = onCardPage(call);
    if (!session.isApplication) session.client = call.headers.origin;
    if (deposit.state !== 'open') return leadBack(session, deposit.state === 'paid');
    session.card = readNewCard(call.body);
    return cardPage('Payten', deposit, `/payten/answers/${call.params['token']}`);
  });
  outside.post('/payten/answers/:token', (call) => {
    const { session } = onCardPage(call);
    const next = deposits.takeNext('payten');
    const isPaid = text(call.body, 'answer') === 'yes' && (next?.result ?? 'paid') === 'paid';
    // The provider reports to the operator twice, as happens in practice.
    for (let report = 0; report < 2 && next?.result !== 'no-answer'; report++) {
      finish(session, session.card!, isPaid);
    }
    return leadBack(session, isPaid);
  });
  outside.get('/payten/leading-on', () =>
    standInPage('Payten', '<p>Leading you to your bank…</p>'),
  );
}

const bankAnswer = ({ masked }: Card, isPaid: boolean): DepositRequest => ({
  transId: String(randomInt(1e9, 1e10)),
  paymentDisplay: masked,
  replyDesc: isPaid ? 'Approved' : 'Declined',
  replyCode: isPaid ? '00' : '05',
  transactionAuthorizationCode: isPaid ? String(randomInt(1e5, 1e6)) : undefined,
});
