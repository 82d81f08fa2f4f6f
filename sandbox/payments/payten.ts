import { randomBytes, randomInt, randomUUID } from 'node:crypto';
import type { OvixResponse } from '../../app/platform/base/requests/ovix-response.ts';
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
import type { Accounts } from '../account/account-domain.ts';
import { movementId } from '../account/money-results.ts';
import type { Operator } from '../operator.ts';
import { Payten } from '../outside/payten.ts';
import { LostAnswer, Refusal, type Call, type Content } from '../server/api.ts';
import { flag, optional, text } from '../server/fields.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';
import { standInPage } from '../server/stand-in-page.ts';
import { cardPage, cardTexts, wayBackPage } from './card-page.ts';
import { readHundredths, type Deposit, type Deposits } from './deposits.ts';
import { findRefusal } from './find-refusal.ts';
import { ProviderMemory } from './provider-memory.ts';
import { asksForConfirmation, readCard, type Card } from './test-cards.ts';

/** A payment that the provider expects. It pays once. */
interface Session {
  token: string;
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

const longestEncrypted = 1000;

/** The payments that Payten expects. Each session leads to one deposit at most. */
class PaytenPayments {
  private readonly operator: Operator;
  private readonly accounts: Accounts;
  private readonly deposits: Deposits;
  private readonly provider: Payten;
  private readonly sessions: ProviderMemory<Session>;

  constructor(operator: Operator) {
    this.operator = operator;
    this.accounts = operator.accounts;
    this.deposits = operator.deposits;
    this.provider = new Payten(operator);
    this.sessions = new ProviderMemory(operator.database, 'payten payment');
  }

  open(call: Call<PaytenOrder>): PaytenSessionReply {
    const { uuid: player } = this.accounts.players.caller(call);
    const { body, language } = call;
    const amount = readHundredths(text(body, 'amount')) ?? 0;
    const reason = findRefusal(
      this.operator,
      player,
      amount,
      'OVIX_PAYTEN_MIN_DEPOSIT_AMOUNT',
      'OVIX_PAYTEN_MAX_DEPOSIT_AMOUNT',
    );
    if (reason) return { OvixResponse: refused(inLanguage(reason, language)) };
    const sessionToken = randomBytes(24).toString('base64url');
    const depositUuid = randomUUID();
    this.sessions.save({
      token: sessionToken,
      depositUuid,
      player,
      amount,
      language,
      savesCard: flag(body, 'saveCard'),
      isApplication: text(body, 'appPlatform') === 'mobile-app',
    });
    return { OvixResponse: accepted('', { sessionToken, depositUuid }) };
  }

  /** The session of this request; undefined when it belongs to another player or has paid already. */
  findOpen(call: Call): Session | undefined {
    const { uuid } = this.accounts.players.caller(call);
    const session = this.sessions.find(text(call.body, 'sessionToken'));
    const isOpen = session && !this.deposits.find(session.depositUuid);
    return isOpen && session.player === uuid ? session : undefined;
  }

  /** The session for whose deposit the player is on the card page. */
  findStarted(token: string): { session: Session; deposit: Deposit } {
    const session = this.sessions.find(token);
    const deposit = session && this.deposits.find(session.depositUuid);
    if (!deposit) throw new Refusal(404, 'There is no such payment');
    return { session, deposit };
  }

  /** Null while the bank has not answered. */
  pay(call: Call<PaytenPayment>): PayInReply | null {
    return this.answer(call, (session, id) => {
      const token = optional(text, call.body, 'cardToken');
      const card = token
        ? this.readSavedCard(session.player, token, call.body)
        : this.readNewCard(call.body);
      this.charge(session, id, card, call.language);
    });
  }

  /** Null while the player has to answer on the card page. */
  leadToCardPage(call: Call): PayInReply | null {
    return this.answer(call, (session, id) => this.begin(session, id));
  }

  finish(session: Session, card: Card, isPaid: boolean, message?: Localised): void {
    const { player, savesCard, depositUuid } = session;
    if (isPaid && savesCard) this.accounts.savedCards.add(player, 'payten', card);
    this.deposits.finish(depositUuid, { isPaid, message, record: bankAnswer(card, isPaid) });
  }

  /** Keeps the card for the player's answer, and the client at `client` for the way back. */
  askAbout(session: Session, body: unknown, client?: string): void {
    this.sessions.save({ ...session, card: this.readNewCard(body), client });
  }

  private readNewCard(body: unknown): Card {
    const data = this.provider.decrypt(text(body, 'encryptedData', longestEncrypted));
    const card = readCard(text(data, 'digits'));
    if (!card) throw new Refusal(400, 'No card has this number');
    return card;
  }

  /** What the operator has answered to this movement. Without an answer, a new movement pays now. */
  private answer(call: Call, pay: (session: Session, id: string) => void): PayInReply | null {
    const { moneyResults, players } = this.accounts;
    players.caller(call);
    const id = movementId(call);
    const isNew = this.deposits.stateOf(id) !== null && !moneyResults.find(id);
    if (isNew) {
      const session = this.findOpen(call);
      const reason = session
        ? this.deposits.findReason(session.player, session.amount)
        : cardTexts.expired;
      if (session && !reason) pay(session, id);
      else moneyResults.save(id, refused(inLanguage(reason!, call.language)));
    }
    return moneyResults.find<PayInReply>(id) ?? null;
  }

  private charge(session: Session, id: string, card: Card, language: string): void {
    const next = this.deposits.takeNext('payten');
    const effect = next?.result ?? card.effect;
    const message = next?.text === undefined ? undefined : { en: next.text };
    if (effect === 'fails' || effect === 'error') {
      // The session stays open: the player may try another card.
      const reason = inLanguage(message ?? cardTexts.fails, language);
      this.accounts.moneyResults.save(id, refused(reason));
      return;
    }
    this.begin(session, id);
    if (effect === 'no-answer') throw new LostAnswer();
    this.finish(session, card, effect !== 'declined', message);
  }

  private begin({ depositUuid: uuid, player, amount, language }: Session, id: string): void {
    this.deposits.begin(id, { uuid, player, method: 'payten', amount, language });
  }

  private readSavedCard(player: string, token: string, body: unknown): Card {
    this.provider.decrypt(text(body, 'encryptedCvv', longestEncrypted));
    const card = this.accounts.savedCards.of(player, 'payten').find(({ id }) => id === token);
    if (!card) throw new Refusal(400, 'There is no such card');
    return card;
  }
}

/** Pay-ins with a card of which the client has the data, but sends them only encrypted. */
export function paytenDomain(operator: Operator): void {
  const { api } = operator;
  const payments = new PaytenPayments(operator);
  savedCards(operator);
  cardPages(operator, payments);

  /** Opens a payment with Payten. Nothing is charged yet. */
  api.post<PaytenOrder>('/ovix/payments/payten/sessions', (call) => payments.open(call));
  /** Whether the bank wants to ask the player on its card page. */
  api.post<PaytenAuthentication>(
    '/ovix/payments/payten/authentication',
    (call): PaytenAuthenticationReply => {
      if (!payments.findOpen(call)) {
        return { OvixResponse: refused(inLanguage(cardTexts.expired, call.language)) };
      }
      const asks = asksForConfirmation(text(call.body, 'firstDigits', 6));
      return { OvixResponse: accepted('', String(asks)) };
    },
  );
  /** Pays in with encrypted card data. Null while the bank has not answered. */
  api.post<PaytenPayment>('/ovix/payments/payten/deposits', (call) => payments.pay(call));
  /** Announces that the player is led to the card page now. Null while he has to answer there. */
  api.post<PaytenSession>('/ovix/payments/payten/confirmations', (call) =>
    payments.leadToCardPage(call),
  );
}

function savedCards({ api, accounts }: Operator): void {
  const { players, savedCards } = accounts;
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
}

/** Where the bank asks the player whether he confirms a payment. */
function cardPages({ deposits, outside }: Operator, payments: PaytenPayments): void {
  // The client leads the player there with a form, which brings the data of his card.
  outside.open('forms', '/payten/card-page/:token');
  outside.post('/payten/card-page/:token', ({ body, headers, params }) => {
    const { session, deposit } = payments.findStarted(params['token']);
    const client = session.client ?? (session.isApplication ? undefined : headers.origin);
    if (deposit.state !== 'open') return leadBack({ ...session, client }, deposit.state === 'paid');
    payments.askAbout(session, body, client);
    return cardPage('Payten', deposit, `/payten/answers/${params['token']}`);
  });
  outside.post('/payten/answers/:token', ({ body, params }) => {
    const { session, deposit } = payments.findStarted(params['token']);
    const { card } = session;
    if (!card) throw new Refusal(409, 'The bank has not asked about this payment');
    // The player has come back with the browser's own button, to answer once more.
    if (deposit.state === 'failed') return leadBack(session, false);
    const next = deposits.takeNext('payten');
    // A bank that declines a card does so whatever its player answers.
    const isCovered = ['paid', 'asks'].includes(next?.result ?? card.effect);
    const isPaid = text(body, 'answer') === 'yes' && isCovered;
    // The provider reports to the operator twice, as happens in practice.
    for (let report = 0; report < 2 && next?.result !== 'no-answer'; report++) {
      payments.finish(session, card, isPaid);
    }
    return leadBack(session, isPaid);
  });
  outside.get('/payten/leading-on', () =>
    standInPage('Payten', '<p>Leading you to your bank…</p>'),
  );
}

function leadBack({ depositUuid, client, language }: Session, isPaid: boolean): Content {
  const path = `/${language}/bank-payin/card-payment/${isPaid ? 'success' : 'error'}`;
  return wayBackPage('Payten', language, client && `${client}${path}?uuid=${depositUuid}`);
}

const bankAnswer = ({ masked }: Card, isPaid: boolean): DepositRequest => ({
  transId: String(randomInt(1e9, 1e10)),
  paymentDisplay: masked,
  replyDesc: isPaid ? 'Approved' : 'Declined',
  replyCode: isPaid ? '00' : '05',
  transactionAuthorizationCode: isPaid ? String(randomInt(1e5, 1e6)) : undefined,
});
