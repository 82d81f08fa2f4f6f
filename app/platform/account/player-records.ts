import type { StartPage } from '../base/configuration/global-config.ts';
import type { OvixResponse } from '../base/requests/ovix-response.ts';
import type { SessionTokens } from '../base/session/session-tokens.ts';

/** The logged-in player. Fields without a value may be missing or null, except where noted. */
export interface UserInfo {
  uuid: string;
  /** Account and reference number, as the player knows it. */
  code: string;
  email: string;
  username: string;
  firstname?: string | null;
  lastname?: string | null;
  nickname?: string | null;
  /** Two letters. */
  country?: string | null;
  city?: string | null;
  street?: string | null;
  streetNumber?: string | null;
  phoneNumber?: string | null;
  /** Always set: null finished, 1 first step only, 4 waits for approval. */
  registrationStatus: number | null;
  /** 1 verified, 0 asked to send documents, null neither. */
  documentStatus: number | null;
  /** Set by the outside provider that has checked the player's identity. */
  blinkingCustomerId?: string | null;
  /** During a break from play. The client then offers no pay-in and shows no advertising. */
  selfExcluded?: boolean;
  /** When the break ends, as a date-time; null when it has no end. */
  selfExcludedUntil?: string | null;
}

/** Registration status of a player whom the authority has not approved yet. */
export const waitsForApproval = 4;

/** Whether the registration is finished and the player's identity is proven. */
export function isVerified(
  player: Pick<UserInfo, 'registrationStatus' | 'documentStatus'> | null | undefined,
): boolean {
  return player?.registrationStatus === null && player.documentStatus === 1;
}

/** The player's personal data as the forms edit it. Fields without a value may be missing or null. */
export interface UserDetails {
  firstname: string;
  lastname: string;
  nickname: string;
  email: string;
  /** Two letters. */
  country: string;
  city: string;
  street: string;
  streetNumber: string;
  /** International prefix and digits. */
  phoneNumber: string;
  gender: 'F' | 'M';
  birthDay: number | null;
  /** 1 to 12. */
  birthMonth: number | null;
  birthYear: number | null;
  /** The number that the state has given to the player. */
  personalNumber: string;
  /** Number of his identity card, for players without a personal number. */
  idNumber: string;
  /** The client sends it along when the player withdraws money at a betting shop or a cash machine. */
  bankAccount: string;
  /** This and the next two: how the operator may reach him. */
  smsNotification: boolean;
  emailNotification: boolean;
  acceptPhoneCalls: boolean;
}

/** What the second step of the registration asks for. */
export type PersonalData = Pick<
  UserDetails,
  | 'firstname'
  | 'lastname'
  | 'country'
  | 'city'
  | 'street'
  | 'streetNumber'
  | 'phoneNumber'
  | 'personalNumber'
  | 'gender'
  | 'birthDay'
  | 'birthMonth'
  | 'birthYear'
>;

export interface AccountPauseState {
  isPaused: boolean;
  /** Tells the player until when he cannot play. */
  message: string;
}

/** The operator's answer to a request for the player. */
export interface PlayerReply {
  userInfo: UserInfo;
  /** With this page the client starts; null for the usual one. */
  homePage: StartPage | null;
}

/** Data that comes with a refused login. */
export interface LoginRefusal {
  /** "1": the account is not activated yet. */
  errorStatus: string;
  /** Stands above the `message`. */
  title: string;
}

/** With "OK" the session is open. Otherwise `message` tells the player why it is not. */
export type LoginReply = OvixResponse<(SessionTokens & PlayerReply) | LoginRefusal>;

/** With "OK" there is a token that opens a session: `POST /ovix/account/exchange`. */
export type ActivationReply = OvixResponse<{ extkn?: string }>;

/** Texts of the operator by the name of their field. */
export type FieldTexts = Partial<Record<string, string>>;

/**
 * A refusal has texts by the name of their field. Two names are different: "selectorId" is the `referralUserCode`, and
 * "birthDate" the whole birthday. With "OK" there is the uuid of the new player.
 */
export type RegistrationReply = OvixResponse<FieldTexts & { userUuid?: string }>;

/**
 * Whether the operator would accept a field. A refusal says in `message` what is wrong. `isTaken`: it belongs to
 * another player.
 */
export type FieldCheck = OvixResponse<{ isTaken?: boolean }>;
