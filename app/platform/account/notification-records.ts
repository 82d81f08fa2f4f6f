export interface UserNotification {
  title: string;
  body: string;
  /** Milliseconds. */
  createdTime: number;
  read: boolean;
  /** BET, PAYOUT, MARKETING for what invites to play, or another kind. */
  notificationType: string;
  /** The ticket that BET and PAYOUT are about. */
  data?: { ticketUuid: string };
  /**
   * The withdrawal of the player that has ended, as `ActiveWithdrawalRequest` names it. An open payout page shows this
   * notification in its place.
   */
  withdrawalUuid?: string;
}

/** A finished card deposit. */
export interface DepositMessage {
  /** "ALLSECURE" is counted by the analytics. Others are not read. */
  paymentChannel: string;
  amount: number | string;
  /** The client counts each one once. */
  depositUuid: string;
}

/** A device joins or leaves a topic of push messages. */
export interface PushTopicEvent {
  type: 'SUBSCRIBE' | 'UNSUBSCRIBE';
  topic: string;
}
