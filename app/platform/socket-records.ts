import type { BalancePush } from './account/balance-records.ts';
import type { DepositMessage, PushTopicEvent } from './account/notification-records.ts';
import type { ParameterMessage } from './base/socket-messages.ts';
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
  welcome: Nothing;
  /** The client loads this part of the operator's data again, without a part everything. */
  reload: { part?: string };
  /** To everybody. */
  parameter: ParameterMessage;
  /** To everybody: odds feeds that are switched off. */
  feeds: { disabled: string[] };
  /** To everybody: matches of the prematch offer that have changed. */
  offer: { changes: MatchChange[] };
  /** To everybody, but odds only to those who follow "live-odds". It is the first message after the welcome. */
  live: LiveMessage;
  /** To everybody: statistics of a match that has ended. */
  result: { matchId: number } & ResultUpdate;
  /** To those who follow "jackpots". */
  jackpots: { state: JackpotState };
  /** To everybody. */
  'jackpot-win': Omit<JackpotWinEvent, 'showWin'>;

  /** To the player, like all that follow: an account has moved. */
  balance: BalancePush;
  /** The player's record has changed. */
  player: Nothing;
  /** The player's session has ended, for example because he has changed his password elsewhere. */
  'session-ended': Nothing;
  /** An outside provider has checked who the player is. */
  'registration-status': Nothing;
  /** There is something new among the notifications. */
  notification: Nothing;
  /** The gifts have changed, also that for the next ticket. */
  gifts: Nothing;
  /** A card payment has arrived. */
  deposit: DepositMessage;
  /** The played tickets have changed. */
  tickets: Nothing;
  /** Shows the player one of his tickets. */
  ticket: { ticketUuid: string };
  /** An amount for an open ticket, without the player having asked. */
  'cash-out-offer': { offer: PrepaymentOffer };
  /** The stream "back", "menu" or "navigate" of the ticket. */
  'ticket-event': { stream: string; payload: unknown };
  /** The open game ends. */
  'game-kick-out': { reason: GameKickOutReason };
  /** The device joins or leaves a topic of push messages. */
  'push-topic': PushTopicEvent;
}
