import type { PersonalData } from '../../app/platform/account/player-records.ts';
import type { NewPlayer } from './players.ts';

/** What the second step of the registration asks for, before the player has told it. */
export const blankDetails: PersonalData = {
  firstname: '',
  lastname: '',
  country: '',
  city: '',
  street: '',
  streetNumber: '',
  phoneNumber: '',
  personalNumber: '',
  // The form has no empty choice.
  gender: 'M',
  birthDay: null,
  birthMonth: null,
  birthYear: null,
};

/** A player of whom the operator knows only this address. */
export const newcomer = (email: string): NewPlayer => ({
  username: email,
  activated: false,
  registrationStatus: 1,
  documentStatus: null,
  homePage: null,
  pause: null,
  exclusion: null,
  ticketGift: null,
  limits: [],
  promotionConsents: {
    ft_pushNotification_enabled: false,
    ft_siteNotification_enabled: false,
  },
  blinking: 'NONE',
  blinkingCustomerId: null,
  details: {
    ...blankDetails,
    email,
    nickname: '',
    idNumber: '',
    bankAccount: '',
    smsNotification: false,
    emailNotification: false,
    acceptPhoneCalls: false,
  },
});
