/*
 * Turns a player's record into pairs of label and value, in three headed sections for the phone or
 * in one list for the desktop. Country and gender come in ready as texts, because the record holds
 * them only as codes. Labels are translation keys, and a value may be empty, null or undefined, so
 * whoever shows the rows has to cope with that.
 */
import type { UserDetails } from '../../../platform/account/player-records';
import { UserFormValidators } from '../../../platform/account/user-form-validators';

/** A row of the player's details: the key of its label, and what it says. */
export type DetailRow = [label: string, value: string | null | undefined];

/** Values that the record does not have as texts. */
export interface NamedValues {
  /**
   * The bare code until the list of countries has arrived; after that the name, or empty for a
   * code that the list lacks.
   */
  country: string;
  gender: string;
}

export interface DetailSection {
  /** Key of the heading. */
  heading?: string;
  rows: DetailRow[];
}

export function phoneSections(details: UserDetails, named: NamedValues): DetailSection[] {
  // Decided by the code in the record, not by named.country, whose text changes once the list of
  // countries arrives.
  const personalNumber = UserFormValidators.isJMBG(details.country) ? 'jmbg' : 'personal_number';
  return [
    {
      heading: 'nx_profile_menu.user_details',
      rows: [
        ['registration.dialog_header.nickname', details.nickname],
        ['registration.dialog_header.name', details.firstname],
        ['registration.dialog_header.lastname', details.lastname],
        ['profile.details_birth_date', birthDate(details)],
        ['registration.gender.label', named.gender],
        [`registration.${personalNumber}.label`, details.personalNumber],
      ],
    },
    {
      heading: 'user_details.address_information.label',
      rows: [
        ['registration.country', named.country],
        ['registration.dialog_header.city', details.city],
        ['registration.dialog_header.street', details.street],
        ['registration.number.label', details.streetNumber],
        ['settings.time.zone', timeZone()],
      ],
    },
    {
      heading: 'user_details.contact_information.label',
      rows: [
        ['registration.email.label', details.email],
        ['registration.dialog_header.phoneNumber', details.phoneNumber],
      ],
    },
  ];
}

/** On the desktop two rows stand beside each other. */
export function desktopSections(details: UserDetails, named: NamedValues): DetailSection[] {
  // Pairs follow from the position: name with last name, nickname with email, and so on. A row
  // added in the middle gives each later row another partner.
  return [
    {
      rows: [
        ['registration.dialog_header.name', details.firstname],
        ['registration.dialog_header.lastname', details.lastname],
        ['registration.dialog_header.nickname', details.nickname],
        ['registration.email.label', details.email],
        ['registration.country', named.country],
        ['profile.details_birth_date', birthDate(details)],
        ['registration.gender.label', named.gender],
        ['registration.dialog_header.phoneNumber', details.phoneNumber],
        ['registration.dialog_header.street', details.street],
        ['registration.number.label', details.streetNumber],
        ['registration.dialog_header.city', details.city],
      ],
    },
  ];
}

/** "5.3.1990."; empty before the second step of the registration. */
function birthDate({ birthDay, birthMonth, birthYear }: UserDetails): string {
  // The day stands for the whole date: without it, month and year are not shown either.
  return birthDay ? `${birthDay}.${birthMonth}.${birthYear}.` : '';
}

/** "GMT+0100": the device's distance from UTC. */
function timeZone(): string {
  // Takes the first capitals directly followed by a sign and digits, so weekday and month in the
  // date's text do not match. The offset is that of today and moves with summer time.
  return /[A-Z]+[+-]\d+/.exec(new Date().toString())?.[0] ?? '';
}
