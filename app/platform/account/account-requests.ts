import type { StartPage } from '../base/configuration/global-config.ts';
import type { DocumentMediaType, DocumentType } from './document-records.ts';
import type { LimitRecord } from './limit-records.ts';
import type { SelfExcludePeriodType } from './self-exclusion.ts';
import type { PersonalData, UserDetails } from './player-records.ts';
import type {
  ContactConsent,
  NotificationSettings,
  PromotionConsents,
} from './settings-records.ts';

/*
 * What the client sends to the addresses under `/account`.
 */

export interface Credentials {
  /** User name or e-mail. */
  username: string;
  password: string;
  /** The session outlasts the browser. */
  rememberMe: boolean;
}

export interface LoginRequest extends Credentials {
  /** Names the device for push messages, if it has any. */
  pushToken?: string;
  /** The player uses our app. */
  isApplication: boolean;
}

export interface LogoutRequest {
  /** Of the session that ends. The header may already name another one. */
  token: string;
}

export interface TokenExchange {
  /** Stands for one login and is used up by it. */
  extkn: string;
}

/** Both values are from the link in the activation mail: `/en/home?id=…&em=…`. */
export interface ActivationRequest {
  /** The player's uuid. */
  id: string;
  /** The secret code of the link, which is good for one activation. */
  em: string;
}

/** Asks for a mail to this address. */
export interface MailRequest {
  email: string;
}

/** The mail leads the player back to where he comes from. */
export interface PasswordResetRequest extends MailRequest {
  /** From our app. */
  isApplication: boolean;
  /** From the installed page. */
  isPWA: boolean;
}

export interface PasswordRequest {
  password: string;
}

export interface PasswordChange extends PasswordRequest {
  newPassword: string;
  /** The new one again. */
  reNewPassword: string;
}

export interface PersonalNumberRequest {
  personalNumber: string;
  /** Two letters. */
  country: string;
  /** As in the record of the player. */
  blinkingCustomerId?: string;
}

/**
 * The second step of the registration: the player's record as the operator has told it, with what he has entered now.
 * What is missing stays as it was, such as the consents when the client could not read the record.
 */
export interface FullUserForm extends PersonalData, Partial<Omit<UserDetails, keyof PersonalData>> {
  /** Set when an outside provider has checked the player's identity. */
  blinkingCustomerId?: string;
}

export interface StartPageRequest {
  /** Missing or null for the usual one. */
  page?: StartPage | null;
}

export interface ThemeRequest {
  light: boolean;
}

/** A device is known by its push token, also when nobody is logged in. */
export interface DeviceRequest {
  pushToken: string;
}

export interface DeviceSettings extends DeviceRequest, NotificationSettings {}

export interface TopicsRequest extends DeviceRequest {
  /** For how many seconds the device gets the messages of each topic. */
  topics: Record<string, number>;
}

export interface TopicsRemoval extends DeviceRequest {
  topics: string[];
}

export interface ContactConsentRequest {
  consent: ContactConsent;
  on: boolean;
}

export interface PromotionConsentsRequest extends PromotionConsents {
  /** What the player has changed. */
  previous: Pick<PromotionConsents, 'ft_pushNotification_enabled'>;
}

export interface LimitRequest extends Pick<LimitRecord, 'type' | 'period'> {
  /** Whole units, as the player has typed them. */
  amount: string;
}

export interface PauseRequest {
  /** Number of units; null for a permanent pause. */
  value: string | null;
  /** The unit: "h" hours, "d" days, "m" months, "n" without an end. */
  type: string;
}

export interface SelfExclusionRequest {
  /** In ms; null for a permanent one. */
  end: number | null;
  type: SelfExcludePeriodType;
}

export interface GiftActivation {
  /** The chosen bonus, when the gift has several. */
  bonusId?: string;
}

export interface DocumentUpload {
  /** The file, without "data:" and its type before it. */
  base64: string;
  documentType: DocumentType;
  /** By the beginning of the file. "" when it is none of these. */
  mediaType?: DocumentMediaType;
  /** When the player has chosen the file. */
  timeMs: number;
  /** The bank account that a document of the type "CC" proves. */
  accountNumber?: string;
}
