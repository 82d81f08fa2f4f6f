import type { BalancePush } from './account/balance-records.ts';
import type { DepositMessage, PushTopicEvent } from './account/notification-records.ts';
import type { ParameterMessage, Welcome } from './base/feed/socket-messages.ts';
import type { GameKickOutReason } from './casino/game-start.ts';
import type { JackpotState, JackpotWinEvent } from './casino/jackpot-records.ts';
import type { LiveMessage } from './live/live-message.ts';
import type { MatchChange } from './offer/offer-records.ts';
import type { ResultUpdate } from './results/result-match.ts';
import type { PrepaymentOffer } from './ticket/cash-out.ts';

/** For messages after which the client reads a state again. */
type Nothing = Record<never, never>;

/** What the operator sends over the websocket: the kind of a message, and what is in it besides its number. */
export interface SocketRecords {
  /** The answer to the greeting. */
  welcome: Welcome;
  /** To everybody: load this part of the operator's data again, without a part everything. */
  reload: {
    /**
     * "RELOAD_IPARAMS" the configuration, "RELOAD_BET_DATA" the definitions of bets, "RELOAD_IMAGES" the banners,
     * "RELOAD_ALL_TRANSLATIONS" the texts.
     */
    part?: string;
  };
  /** To everybody: a parameter of the configuration has another value. */
  parameter: ParameterMessage;
  /** To everybody: the odds feeds that are switched off, by the `feed` of their matches. */
  feeds: { disabled: string[] };
  /** To everybody: matches of the prematch offer that have changed. */
  offer: { changes: MatchChange[] };
  /** To everybody: what has changed in running matches. The odds go only to those who follow "live-odds". */
  live: LiveMessage;
  /** To everybody: the statistics of a match that has ended, by its `id`. */
  result: { matchId: number } & ResultUpdate;
  /** To those who follow "jackpots": their amounts. */
  jackpots: { state: JackpotState };
  /** To everybody: somebody has won the operator's own jackpot. */
  'jackpot-win': JackpotWinEvent;

  /** To the player: one of his accounts has moved. */
  balance: BalancePush;
  /** To the player: his record has changed. */
  player: Nothing;
  /** To the player: his session has ended, for example because he has changed his password elsewhere. */
  'session-ended': Nothing;
  /** To the player: an outside provider has checked who he is. */
  'registration-status': Nothing;
  /** To the player: there is something new among his notifications. */
  notification: Nothing;
  /** To the player: he has read his notifications, on this device or another one. */
  'notifications-read': Nothing;
  /** To the player: his gifts have changed, or the gift for his next ticket. */
  gifts: Nothing;
  /** To the player: a card payment has arrived. */
  deposit: DepositMessage;
  /** To the player: he has a new ticket, or one of his tickets has changed. */
  tickets: Nothing;
  /** To the player: one of his tickets, which the client shows at once. */
  ticket: { ticketUuid: string };
  /** To the player: an amount for an open ticket. */
  'cash-out-offer': { offer: PrepaymentOffer };
  /** To the player: an event of the ticket, on the stream "back", "menu" or "navigate". */
  'ticket-event': {
    stream: string;
    /**
     * Nothing for "back". For "menu" the `type` "close" or "toggle", and the `menuId`. For "navigate" the `type`
     * "bank-payin", or "forward" with the path as `route`.
     */
    payload: unknown;
  };
  /** To the player: his open game ends. */
  'game-kick-out': {
    /** "userInfoNull" means that his session has ended. */
    reason: GameKickOutReason;
  };
  /** To the player: his device joins or leaves a topic of push messages. */
  'push-topic': PushTopicEvent;
}

/** What services can listen to. The connection itself takes the two others. */
export type MessageKind = Exclude<keyof SocketRecords, 'welcome' | 'reload'>;
