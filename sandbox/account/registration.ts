import type {
  ActivationRequest,
  MailRequest,
  PasswordResetRequest,
} from '../../app/platform/account/account-requests.ts';
import type { ActivationReply } from '../../app/platform/account/player-records.ts';
import { getRouteTranslations } from '../../app/platform/base/page/route-words.ts';
import type { OvixResponse } from '../../app/platform/base/requests/ovix-response.ts';
import type { Operator } from '../operator.ts';
import type { Call } from '../server/api.ts';
import { text } from '../server/fields.ts';
import { inLanguage } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';
import { escape, standInPage } from '../server/stand-in-page.ts';
import type { Accounts } from './account-domain.ts';
import { tooOften } from './attempt-limit.ts';
import { hashPassword, isStrong, weakPassword } from './passwords.ts';
import type { Player } from './players.ts';

const texts = {
  activation: {
    sr: 'Aktivirajte svoj nalog',
    en: 'Activate your account',
  },
  // Somebody else may have registered this address, with a password of his own.
  activationLink: {
    sr: 'Otvorite link da biste aktivirali nalog. Link važi jednom. Ako se niste Vi registrovali, nemojte ga otvarati.',
    en: 'Open the link to activate your account. It works once. If it was not you who registered, do not open it.',
  },
  severalPasswords: {
    sr: 'Ova adresa je registrovana sa više lozinki. Otvorite link da biste izabrali novu i aktivirali nalog. Link važi jednom. Ako se niste Vi registrovali, nemojte ga otvarati.',
    en: 'This address was registered with several passwords. Open the link to choose a new one and to activate your account. It works once. If it was not you who registered, do not open it.',
  },
  openLink: {
    sr: 'Otvorite link da biste nastavili. Link važi jednom.',
    en: 'Open the link to go on. It works once.',
  },
  activated: { sr: 'Nalog je aktiviran. Dobro došli!', en: 'Your account is active. Welcome!' },
  spent: {
    sr: 'Link je iskorišćen ili je istekao. Prijavite se ili zatražite novi.',
    en: 'The link was used or has expired. Log in or ask for a new one.',
  },
  registeredAgain: {
    sr: 'Ova adresa je u međuvremenu registrovana i sa drugom lozinkom. Otvorite link iz našeg najnovijeg mejla.',
    en: 'This address was registered with another password since. Open the link in our latest mail.',
  },
  newPassword: { sr: 'Nova lozinka', en: 'New password' },
  // The same text for every address, so that nobody can find out who has an account.
  mailed: {
    sr: 'Ako kod nas postoji nalog sa ovom adresom, uputstvo stiže mejlom.',
    en: 'If we have an account with this address, a mail is on its way.',
  },
  save: { sr: 'Sačuvaj', en: 'Save' },
  saved: {
    sr: 'Lozinka je promenjena. Prijavite se novom lozinkom.',
    en: 'The password is changed. Log in with the new one.',
  },
};

const say = ({ language }: Pick<Call, 'language'>, key: keyof typeof texts): string =>
  inLanguage(texts[key], language);

const day = 24 * 60;

/**
 * Sends a mail with the link that proves the player's address. With the link, he also chooses a new password when
 * somebody else may know the present one.
 */
export function mailActivation(
  accounts: Accounts,
  player: Player,
  call: Pick<Call, 'language'>,
): void {
  const mail = player.needsNewPassword
    ? { text: say(call, 'severalPasswords'), link: newPasswordLink(accounts, player, 3 * day) }
    : { text: say(call, 'activationLink'), link: activationLink(accounts, player, call) };
  accounts.mailbox.send({
    address: player.details.email,
    subject: say(call, 'activation'),
    ...mail,
  });
}

function activationLink(
  { oneTimeCodes }: Accounts,
  { uuid }: Player,
  call: Pick<Call, 'language'>,
): string {
  const code = oneTimeCodes.issue('activate', uuid, 3 * day);
  const language = inLanguage({ sr: 'sr', en: 'en' }, call.language);
  return `/${language}/${getRouteTranslations(language)['home']}?id=${uuid}&em=${code}`;
}

const newPasswordLink = ({ oneTimeCodes }: Accounts, { uuid }: Player, minutes: number): string =>
  `/new-password?code=${oneTimeCodes.issue('new password', uuid, minutes)}`;

/** Sends a mail with a link to the page where the player chooses a new password. */
function mailNewPassword(accounts: Accounts, player: Player, call: Pick<Call, 'language'>): void {
  accounts.mailbox.send({
    address: player.details.email,
    subject: say(call, 'newPassword'),
    text: say(call, 'openLink'),
    link: newPasswordLink(accounts, player, 60),
  });
}

export function registrationDomain(operator: Operator): void {
  const { api, accounts } = operator;
  const { mailLimit, oneTimeCodes, players, questionLimit } = accounts;

  /**
   * For a stranger who wants a mail sent to an address. The answer is the same whether one was sent or not. But it takes
   * longer then, which tells who is a player, so such questions are limited.
   */
  function mailTo(
    call: Call<MailRequest>,
    send: (accounts: Accounts, player: Player, call: Call) => void,
    needsIt: (player: Player) => boolean = () => true,
  ): OvixResponse {
    const address = text(call.body, 'email');
    // Unknown addresses count as well. Otherwise this answer would tell who is a player.
    const wait =
      questionLimit.take(call.from) || mailLimit.take(`${call.from} ${address.toLowerCase()}`);
    if (wait > 0) return refused(inLanguage(tooOften(wait), call.language));
    const player = players.find(address);
    const isHis = player?.details.email.toLowerCase() === address.toLowerCase();
    if (isHis && needsIt(player)) send(accounts, player, call);
    return accepted(say(call, 'mailed'));
  }

  /** Activates an account with the values from the link in the mail. */
  api.post<ActivationRequest>('/ovix/account/activation', (call): ActivationReply => {
    const id = text(call.body, 'id');
    const player = oneTimeCodes.redeem('activate', text(call.body, 'em'));
    // Another link may have activated the account with a new password. This one must not open it as well.
    if (!player || player !== id || players.get(player).activated) {
      return refused(say(call, 'spent'), {});
    }
    // A stranger may know the password.
    if (players.get(player).needsNewPassword) return refused(say(call, 'registeredAgain'), {});
    players.change(player, (stored) => (stored.activated = true));
    return accepted(say(call, 'activated'), {
      extkn: oneTimeCodes.issue('log in', player, 5),
    });
  });

  /**
   * Repeats the mail with the link that activates an account. The answer is the same whether the address is known
   * or not.
   */
  api.post<MailRequest>('/ovix/account/activation-mail', (call) =>
    mailTo(call, mailActivation, ({ activated }) => !activated),
  );

  /** Sends a mail with a link to a new password. The answer is the same whether the address is known or not. */
  api.post<PasswordResetRequest>('/ovix/account/password-reset', (call) =>
    mailTo(call, mailNewPassword),
  );

  const form = (call: Call, code: string, hint = '') =>
    standInPage(
      say(call, 'newPassword'),
      `<form method="post" action="/new-password">
        <p role="alert">${escape(hint)}</p>
        <input type="hidden" name="code" value="${escape(code)}">
        <input type="password" name="password" autocomplete="new-password" required
          aria-label="${escape(say(call, 'newPassword'))}">
        <button>${escape(say(call, 'save'))}</button>
      </form>`,
    );
  api.get('/new-password', (call) => form(call, call.query.get('code') ?? ''));
  api.post('/new-password', async (call) => {
    const code = text(call.body, 'code');
    const password = text(call.body, 'password');
    if (!isStrong(password)) return form(call, code, inLanguage(weakPassword, call.language));
    const player = oneTimeCodes.redeem('new password', code);
    if (!player) return form(call, '', say(call, 'spent'));
    players.changePassword(player, await hashPassword(password));
    // This mail proves the address as well, and the link of the activation mail is void now.
    players.change(player, (stored) => {
      stored.activated = true;
      stored.needsNewPassword = false;
    });
    return standInPage(say(call, 'newPassword'), `<p>${escape(say(call, 'saved'))}</p>`);
  });
}
