/*
 * Answers the login, logout and token exchange requests and the one for the current player, and
 * lets controls plan how coming logins end. A login passes through a fixed order of checks:
 * planned answers, the limit on guesses, the password, then activation. Only when all of them let
 * it through is a session opened, and its tokens go out together with the player's data. The
 * planned answers are a queue in memory that the login handler shares with the two controls.
 */
import type {
  LoginRequest,
  LogoutRequest,
  TokenExchange,
} from '../../app/platform/account/account-requests.ts';
import type {
  LoginRefusal,
  LoginReply,
  PlayerReply,
} from '../../app/platform/account/player-records.ts';
import type { SessionTokens } from '../../app/platform/base/session/session-tokens.ts';
import type { Operator } from '../operator.ts';
import { Refusal, type Call } from '../server/api.ts';
import { flag, optional, text } from '../server/fields.ts';
import { inLanguage } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';
import { tooOften } from './attempt-limit.ts';
import { playerReply } from './players.ts';
import { pushTokenOf } from './push-topics.ts';

/** Neither a password nor the card of a betting shop opens such an account. */
export const notActivated = {
  sr: 'Nalog još nije aktiviran. Otvorite link iz mejla koji smo Vam poslali.',
  en: 'The account is not activated yet. Open the link in the mail that we sent you.',
};

/**
 * Status 3, for too many attempts, is not listed here because its text depends on the wait.
 */
const refusals = {
  inactive: { errorStatus: '1', ...notActivated },
  wrong: {
    errorStatus: '2',
    sr: 'Korisničko ime ili lozinka nisu ispravni.',
    en: 'The user name or the password is not right.',
  },
};
const title = { sr: 'Prijava nije uspela', en: 'You are not logged in' };

/**
 * The answer that a control has planned for the next login: a refusal, or "none" for no answer at all.
 */
type PlannedAnswer = (LoginRefusal & { message: string }) | 'none';

export function loginDomain(operator: Operator): void {
  const { api } = operator;
  const { passwordGuesses, players, sessions, oneTimeCodes } = operator.accounts;
  const planned: PlannedAnswer[] = [];

  /** Opens a session. */
  api.post<LoginRequest>('/ovix/account/login', async (call): Promise<LoginReply> => {
    // Only the name is trimmed here; a space at either end of the password counts.
    const name = text(call.body, 'username').trim();
    const password = text(call.body, 'password');
    const remembered = flag(call.body, 'rememberMe');
    const pushToken = optional(pushTokenOf, call.body, 'pushToken') ?? null;
    const refuse = (errorStatus: string, message: string) =>
      refused<LoginRefusal>(message, { errorStatus, title: inLanguage(title, call.language) });

    // Taken off before the account is looked up, so a planned answer uses up no guess and applies
    // to whoever logs in next.
    const answer = planned.shift();
    // This promise never settles, so the client is left waiting.
    if (answer === 'none') return new Promise(() => undefined);
    if (answer) return refused(answer.message, answer);

    const uuid = players.find(name)?.uuid ?? '';
    // Guesses at an unknown name are counted too, under its lower-case form: "Ana1" and "ANA1"
    // share one count.
    const account = uuid || name.toLowerCase();
    const wait = passwordGuesses.take(account, call.from);
    if (wait > 0) return refuse('3', inLanguage(tooOften(wait), call.language));
    // An unknown name takes as long as a wrong password.
    if (!(await players.hasPassword(uuid, password)))
      return refuse(refusals.wrong.errorStatus, inLanguage(refusals.wrong, call.language));
    // Also reached when the account is not activated, since the password was right.
    passwordGuesses.giveBack(account, call.from);
    const player = players.get(uuid);
    // Checked after the password, so that only someone who knows it learns that the account is
    // inactive.
    if (!player.activated)
      return refuse(refusals.inactive.errorStatus, inLanguage(refusals.inactive, call.language));
    return accepted('', {
      ...sessions.open(player.uuid, remembered, pushToken),
      ...playerReply(player),
    });
  });

  /** Ends the session with this token. */
  api.post<LogoutRequest>('/ovix/account/logout', (call) => {
    sessions.end(text(call.body, 'token'));
    return accepted();
  });

  /** Opens a session for a token that an activation has given. */
  api.post<TokenExchange>('/ovix/account/exchange', (call): SessionTokens => {
    // The code yields the player's uuid, so no password or guess limit is involved here.
    const player = oneTimeCodes.redeem('log in', text(call.body, 'extkn'));
    if (!player) throw new Refusal(401, 'The code is unknown, used or too old');
    return sessions.open(player, false);
  });

  /** The player of this session. */
  api.get('/ovix/account/player', (call: Call): PlayerReply => playerReply(players.caller(call)));

  api.control('login', 'fail-next', (body) => {
    // Calls add up: after two of them the next two logins fail, in the order of the calls.
    planned.push({
      errorStatus: text(body, 'status'),
      title: text(body, 'title'),
      message: text(body, 'message', 1000),
    });
  });
  api.control('login', 'never-answer-next', () => void planned.push('none'));
}
