import type { UserDetails } from './player-records.ts';

/** The genders that a player can choose, in the order of their buttons. The first is chosen at first. */
export const Gender = { M: 'M', F: 'F' } as const;
export type Gender = keyof typeof Gender;

/** What the first step of the registration sends. Fields that it does not ask for keep their starting values. */
export class UserForm implements UserDetails {
  firstname = '';
  lastname = '';
  nickname = '';
  email = '';
  country = '';
  city = '';
  street = '';
  streetNumber = '';
  phoneNumber = '';
  gender: Gender = Gender.M;
  birthDay: number | null = null;
  birthMonth: number | null = null;
  birthYear: number | null = null;
  personalNumber = '';
  idNumber = '';
  bankAccount = '';
  smsNotification = true;
  emailNotification = true;
  acceptPhoneCalls = true;

  password = '';
  /** The password again. */
  rePassword = '';
  /** The player has accepted the terms. */
  termsAndConditions = true;
  /** He is a politically exposed person. */
  politician = false;
  /** Code of the partner who has sent the visitor. */
  affiliate?: string;
  /** Code of the player who has invited the new one. */
  referralUserCode = '';
}
