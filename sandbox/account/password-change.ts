import type { PasswordChange } from '../../app/platform/account/account-requests.ts';
import type { Operator } from '../operator.ts';
import { text } from '../server/fields.ts';
import { inLanguage } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';
import { tooOften } from './attempt-limit.ts';
import { hashPassword, isStrong, weakPassword } from './passwords.ts';
import { bearer } from './players.ts';

const texts = {
  changed: { sr: 'Lozinka je promenjena.', en: 'Your password is changed.' },
  wrong: { sr: 'Trenutna lozinka nije ispravna.', en: 'The current password is not right.' },
  different: { sr: 'Nove lozinke nisu iste.', en: 'The new passwords are not the same.' },
};

/** A logged-in player changes his password. */
export function passwordChangeDomain({ api, accounts }: Operator): void {
  const { passwordGuesses, players } = accounts;

  /** Changes the password, and ends all other sessions of the player. */
  api.post<PasswordChange>('/ovix/account/password', async (call) => {
    const { uuid } = players.caller(call);
    const newPassword = text(call.body, 'newPassword');
    const refuse = (reason: keyof typeof texts) =>
      refused(inLanguage(texts[reason], call.language));

    if (!isStrong(newPassword)) return refused(inLanguage(weakPassword, call.language));
    if (newPassword !== text(call.body, 'reNewPassword')) return refuse('different');
    const wait = passwordGuesses.take(uuid, call.from);
    if (wait > 0) return refused(inLanguage(tooOften(wait), call.language));
    const passwordHash = await hashPassword(newPassword);
    const isHis = await players.hasPassword(uuid, text(call.body, 'password'));
    // The session may have ended meanwhile, for example with another change of the password.
    players.caller(call);
    if (!isHis) return refuse('wrong');
    passwordGuesses.giveBack(uuid, call.from);
    players.changePassword(uuid, passwordHash, bearer(call));
    return accepted(inLanguage(texts.changed, call.language));
  });
}
