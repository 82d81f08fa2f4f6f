import type { LinkPlace } from '../links/nav.service';

/** What the operator sends with a push message. All fields are text. */
export interface PushNotificationData {
  notificationType?: 'MATCH_RESULTS' | 'BET' | 'PAYOUT' | 'MARKETING';
  /** An address inside the client. When present, it alone decides what a tap does. */
  deep_link?: string;
  /** For results: the message has a link, or which side has scored. */
  changeType?: 'URL' | 'RESULT_HOME' | 'RESULT_AWAY';
  link?: string;
  /** Where the link opens when it leads out of the client; "modal" when missing. */
  view?: LinkPlace;
  matchCode?: string;
  endedPhase?: string;
  matchInfo?: string;
  h?: string;
  a?: string;
  ticketUuid?: string;
  userUuid?: string;
  title?: string;
  body?: string;
  /** On iOS the texts of a marketing message stand here. */
  aps?: { alert?: { title?: string; body?: string } };
}
