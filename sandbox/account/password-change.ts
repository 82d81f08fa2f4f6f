import type { PasswordChange } from '../../app/platform/account/account-requests.ts';
import type { PasswordReply } from '../../app/platform/account/player-records.ts';
import type { SessionTokens } from '../../app/platform/base/session/session-tokens.ts';
import type { Operator } from '../operator.ts';
import { Refusal } from '../server/api.ts';
import { text } from '../server/fields.ts';
import { inLanguage } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';
import { AttemptLimit, tooOften } from './attempt-limit.ts';
import { hashPassword, isStrong, weakPassword } from './passwords.ts';
import { bearer } from './players.ts';

const texts = {
  changed: { sr: 'Lozinka je promenjena.', en: 'Your password is changed.' },
  wrong: { sr: 'Trenutna lozinka nije ispravna.', en: 'The current password is not right.' },
  different: { sr: 'Nove lozinke nisu iste.', en: 'The new passwords are not the same.' },
};

/** A logged-in player changes his password. */
export function passwordChangeDomain({ accounts, api, clock, terminals }: Operator): void {
  const { players, sessions } = accounts;
  /** For each session, so that a thief with one of them cannot keep the player from ending it with a new password. */
  const attempts = new AttemptLimit(clock, 5, 20_000);
  /**
   * For each player. A new password makes the links in his mails void. A thief who knows the present one could otherwise
   * change it again and again, and the player would never get back in by mail.
   */
  const changes = new AttemptLimit(clock, 3, 3_600_000);

  /** Changes the password, and ends all other sessions of the player. This one gets other tokens. */
  api.post<PasswordChange>('/ovix/account/password', async (call): Promise<PasswordReply> => {
    const player = players.caller(call);
    // The terminal ends the session when the card comes out, and knows only its first token.
    if (terminals.of(call)) throw new Refusal(403, 'The password cannot be changed at a terminal');
    const { uuid } = player;
    const session = bearer(call);
    const newPassword = text(call.body, 'newPassword');
    const refuse = (reason: keyof typeof texts) =>
      refused<SessionTokens>(inLanguage(texts[reason], call.language));

    if (!isStrong(newPassword)) return refused(inLanguage(weakPassword, call.language));
    if (newPassword !== text(call.body, 'reNewPassword')) return refuse('different');
    const wait = attempts.take(session);
    if (wait > 0) return refused(inLanguage(tooOften(wait), call.language));
    const passwordHash = await hashPassword(newPassword);
    const isHis = await players.hasPassword(uuid, text(call.body, 'password'));
    // The session may have ended meanwhile, for example with another change of the password.
    players.caller(call);
    if (!isHis) return refuse('wrong');
    const changeWait = changes.take(uuid);
    if (changeWait > 0) return refused(inLanguage(tooOften(changeWait), call.language));
    attempts.giveBack(session);
    const tokens = sessions.renew(session);
    players.changePassword(uuid, passwordHash, tokens.token);
    return accepted(inLanguage(texts.changed, call.language), tokens);
  });
}
