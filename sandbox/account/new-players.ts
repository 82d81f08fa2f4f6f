import { isDeepStrictEqual } from 'node:util';
import type {
  FullUserForm,
  MailRequest,
  PasswordRequest,
  PersonalNumberRequest,
} from '../../app/platform/account/account-requests.ts';
import type { UserForm } from '../../app/platform/account/user-form.ts';
import type {
  FieldCheck,
  PersonalData,
  RegistrationReply,
} from '../../app/platform/account/player-records.ts';
import type { Operator } from '../operator.ts';
import { Refusal, type Call } from '../server/api.ts';
import { flag, number, optional, text } from '../server/fields.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';
import { tooOften } from './attempt-limit.ts';
import { detailFaults, personalNumberFault } from './details-check.ts';
import { newcomer } from './newcomer.ts';
import { hashPassword, isStrong, weakPassword } from './passwords.ts';
import type { NewPlayer, Player, Players } from './players.ts';
import { mailActivation } from './registration.ts';

const texts = {
  emailTaken: {
    sr: 'Ova adresa je već registrovana. Prijavite se ili zatražite novu lozinku.',
    en: 'This address is registered already. Log in or ask for a new password.',
  },
  noEmail: { sr: 'E-mail adresa nije ispravna.', en: 'This is not a valid e-mail address.' },
  differs: { sr: 'Lozinke se razlikuju.', en: 'The passwords differ.' },
  noCode: {
    sr: 'Ne poznajemo ovaj kod. Ostavite polje prazno ako ga nemate.',
    en: 'We do not know this code. Leave the field empty if you have none.',
  },
  terms: { sr: 'Prihvatite uslove igre.', en: 'Accept the terms of play.' },
  personalNumberTaken: {
    sr: 'Sa ovim brojem već postoji nalog. Pozovite podršku.',
    en: 'There is an account with this number already. Call our support.',
  },
  refused: {
    sr: 'Proverite označena polja.',
    en: 'Check the marked fields.',
  },
  mailed: {
    sr: 'Poslali smo Vam mejl.<br>Otvorite link u njemu da biste aktivirali nalog.',
    en: 'We have sent you a mail.<br>Open the link in it to activate your account.',
  },
  finished: {
    sr: 'Registracija je završena. Želimo Vam sreću!',
    en: 'Your registration is complete. Good luck!',
  },
  finishedBefore: {
    sr: 'Ovaj nalog već ima lične podatke. Ako nisu Vaši, pozovite podršku.',
    en: 'This account has personal data already. If it is not yours, call our support.',
  },
} satisfies Record<string, Localised>;

type Faults = Partial<Record<string, Localised>>;

/** The two steps in which a visitor becomes a player, and the checks of single fields meanwhile. */
export function newPlayersDomain(operator: Operator): void {
  const { api } = operator;
  fieldChecks(operator);
  /**
   * Makes an account, which waits for its activation, and sends a mail for it. Until then, the same address can be
   * registered again.
   */
  api.post<UserForm>('/ovix/account/registration/first-step', (call) =>
    takeFirstStep(operator, call),
  );
  /**
   * Adds what the authority must know about a player, and changes nothing else. The same form may arrive twice.
   */
  api.post<FullUserForm>('/ovix/account/registration/second-step', (call) =>
    takeSecondStep(operator, call),
  );
}

function fieldChecks({ api, accounts: { players, questionLimit } }: Operator): void {
  const judge = (call: Call, fault: Localised | null, isTaken = false): FieldCheck =>
    fault ? refused(inLanguage(fault, call.language), { isTaken }) : accepted();

  /** The client lets a field pass that was not checked. The player reads why when he sends the form too soon. */
  const limit = (call: Call): void => {
    const wait = questionLimit.take(call.from);
    if (wait > 0) throw new Refusal(429, `Too many questions. Ask again in ${wait} s.`);
  };

  /** Whether a player can register with this address. */
  api.post<MailRequest>('/ovix/account/registration/check/email', (call) => {
    limit(call);
    const isTaken = isProven(text(call.body, 'email'), players);
    return judge(call, isTaken ? texts.emailTaken : null, isTaken);
  });
  /** Whether a password is good enough. */
  api.post<PasswordRequest>('/ovix/account/registration/check/password', (call) =>
    judge(call, isStrong(text(call.body, 'password')) ? null : weakPassword),
  );
  /** Whether a personal number is right and new. */
  api.post<PersonalNumberRequest>('/ovix/account/registration/check/personal-number', (call) => {
    const { uuid } = players.caller(call);
    limit(call);
    const given = text(call.body, 'personalNumber');
    const fault = personalNumberFault(given, text(call.body, 'country'));
    const isTaken = !fault && players.hasPersonalNumber(given, uuid);
    return judge(call, isTaken ? texts.personalNumberTaken : fault, isTaken);
  });
}

/** Anybody can register any address. It belongs to a player once he has opened the link that was mailed there. */
const isProven = (email: string, players: Players): boolean =>
  players.find(email)?.activated === true;

async function takeFirstStep(
  { accounts }: Operator,
  call: Call<UserForm>,
): Promise<RegistrationReply> {
  const { mailLimit, players, questionLimit } = accounts;
  const { body, from, language } = call;
  const wait = questionLimit.take(from);
  if (wait > 0) return refused(inLanguage(tooOften(wait), language));
  const faults = faultsOf(body, players);
  if (Object.keys(faults).length > 0) return refuse(faults, language);
  const email = text(body, 'email').trim();
  const mailWait = mailLimit.take(`${from} ${email.toLowerCase()}`);
  if (mailWait > 0) return refused(inLanguage(tooOften(mailWait), language));

  const registered = readNewPlayer(body);
  const password = text(body, 'password');
  const passwordHash = await hashPassword(password);
  const earlier = players.find(email);
  const isSame = earlier !== null && (await players.hasPassword(earlier.uuid, password));
  // The account may have been activated while the password was hashed and compared.
  if (isProven(email, players)) return refuse({ email: texts.emailTaken }, language);
  const player = earlier
    ? players.change(earlier.uuid, (stored) => registerAgain(stored, registered, isSame))
    : players.add(registered, passwordHash);
  mailActivation(accounts, player, call);
  return accepted(inLanguage(texts.mailed, language), { userUuid: player.uuid });
}

/**
 * The latest form counts. But when the passwords differ, one of them may be a stranger's, who may also have named himself
 * as the friend who has invited the player. So he is rewarded only if all forms name him.
 */
function registerAgain(stored: Player, registered: NewPlayer, isSamePassword: boolean): void {
  const earlier = stored.registration;
  Object.assign(stored, registered);
  if (!isSamePassword) stored.needsNewPassword = true;
  const latest = stored.registration;
  if (!stored.needsNewPassword || !latest) return;
  if (latest.referralUserCode !== earlier?.referralUserCode) latest.referralUserCode = '';
  if (latest.affiliate !== earlier?.affiliate) latest.affiliate = undefined;
}

function faultsOf(body: Call<UserForm>['body'], players: Players): Faults {
  const email = text(body, 'email').trim();
  const password = text(body, 'password');
  const referralUserCode = text(body, 'referralUserCode').trim();
  const faults: Faults = {};
  if (!/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email)) faults['email'] = texts.noEmail;
  else if (isProven(email, players)) faults['email'] = texts.emailTaken;
  if (!isStrong(password)) faults['password'] = weakPassword;
  if (text(body, 'rePassword') !== password) faults['rePassword'] = texts.differs;
  // Whoever sends the form once more has a code himself by now, and must not invite himself with it.
  const isFromPlayer = players.withCode(referralUserCode)?.activated;
  if (referralUserCode && !isFromPlayer) faults['selectorId'] = texts.noCode;
  if (!flag(body, 'termsAndConditions')) faults['termsAndConditions'] = texts.terms;
  return faults;
}

function readNewPlayer(body: Call<UserForm>['body']): NewPlayer {
  const player = newcomer(text(body, 'email').trim());
  return {
    ...player,
    registration: {
      politician: flag(body, 'politician'),
      affiliate: optional(text, body, 'affiliate'),
      referralUserCode: text(body, 'referralUserCode').trim(),
    },
    details: {
      ...player.details,
      smsNotification: flag(body, 'smsNotification'),
      emailNotification: flag(body, 'emailNotification'),
      acceptPhoneCalls: flag(body, 'acceptPhoneCalls'),
    },
  };
}

function takeSecondStep(
  { accounts: { players, questionLimit }, clock }: Operator,
  call: Call<FullUserForm>,
): RegistrationReply {
  const player = players.caller(call);
  const wait = questionLimit.take(call.from);
  if (wait > 0) return refused(inLanguage(tooOften(wait), call.language));
  const details = readDetails(call.body);
  const faults = detailFaults(details, new Date(clock.now()));
  if (players.hasPersonalNumber(details.personalNumber, player.uuid)) {
    faults['personalNumber'] = texts.personalNumberTaken;
  }
  if (Object.keys(faults).length > 0) return refuse(faults, call.language);
  if (player.registrationStatus === 1) {
    players.change(player.uuid, (stored) => {
      stored.registrationStatus = null;
      stored.documentStatus = 0;
      Object.assign(stored.details, details);
    });
  } else if (!isDeepStrictEqual({ ...player.details, ...details }, player.details)) {
    // The same form may arrive twice, when its first answer got lost. But nobody may believe that this one counts.
    return refused(inLanguage(texts.finishedBefore, call.language));
  }
  return accepted(inLanguage(texts.finished, call.language));
}

function refuse(faults: Faults, language: string): RegistrationReply {
  const data = Object.entries(faults).map(([field, fault]) => [
    field,
    inLanguage(fault!, language),
  ]);
  return refused(
    inLanguage(texts.refused, language),
    Object.fromEntries(data) as Record<string, string>,
  );
}

function readDetails(body: unknown): PersonalData {
  return {
    firstname: text(body, 'firstname').trim(),
    lastname: text(body, 'lastname').trim(),
    country: text(body, 'country'),
    city: text(body, 'city').trim(),
    street: text(body, 'street').trim(),
    streetNumber: text(body, 'streetNumber').trim(),
    phoneNumber: text(body, 'phoneNumber'),
    personalNumber: text(body, 'personalNumber').trim(),
    gender: text(body, 'gender') === 'F' ? 'F' : 'M',
    birthDay: optional(number, body, 'birthDay') ?? null,
    birthMonth: optional(number, body, 'birthMonth') ?? null,
    birthYear: optional(number, body, 'birthYear') ?? null,
  };
}
