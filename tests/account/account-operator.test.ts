import { randomUUID } from 'node:crypto';
import { DatabaseSync } from 'node:sqlite';
import { isRealDay } from '../../app/platform/account/birthday.ts';
import type { LimitSavedReply } from '../../app/platform/account/limit-records.ts';
import type { TransferReply } from '../../app/platform/payments/transfer-records.ts';
import { GuessLimit } from '../../sandbox/account/attempt-limit.ts';
import { InsufficientFunds, Ledger } from '../../sandbox/account/ledger.ts';
import { Sessions } from '../../sandbox/account/sessions.ts';
import { Clock } from '../../sandbox/server/clock.ts';
import {
  bettorNamed,
  newBettor,
  offerMatches,
  orderOf,
  placeTicket,
  solveCaptcha,
  type Bettor,
  uuidOf,
} from '../bettor.ts';
import { expect, test, type Sandbox } from '../client.ts';

interface Reply {
  ovixResponseStatus?: string;
  message?: string;
  data?: Record<string, string>;
  token?: string;
}

/** The address at which somebody sits. */
type Place = Record<string, string>;

let places = 0;
const newPlace = (): Place => ({ 'X-Forwarded-For': `10.0.0.${++places}` });

async function ask(
  sandbox: Sandbox,
  path: string,
  body?: object,
  token = '',
  place: Place = {},
): Promise<Reply> {
  const response = await fetch(`${sandbox.address}/ovix/account/${path}`, {
    method: body ? 'POST' : 'GET',
    headers: {
      'Content-Type': 'application/json',
      Authorization: `Bearer ${token}`,
      ...place,
    },
    body: body && JSON.stringify(body),
  });
  return (await response.json()) as Reply;
}

const logIn = (
  sandbox: Sandbox,
  username: unknown,
  password: unknown,
  place?: Place,
): Promise<Reply> =>
  ask(sandbox, 'login', { username, password, rememberMe: false }, undefined, place);

async function newPlayer(sandbox: Sandbox, fields: object = {}) {
  const player = await sandbox.control('player/create');
  await sandbox.control('player/set', { player: player['username'], ...fields });
  return { ...player, email: `${String(player['username'])}@sorvanqwel.example` } as Record<
    'username' | 'password' | 'email',
    string
  >;
}

async function mailedLink(sandbox: Sandbox, address: string): Promise<URL> {
  const mail = await sandbox.control('mailbox/latest', { address });
  return new URL(String(mail['link']), sandbox.address);
}

/** The first step of a registration. */
const register = (
  sandbox: Sandbox,
  email: string,
  password: string,
  answers: object = {},
  place?: Place,
) => {
  const form = {
    email,
    password,
    rePassword: password,
    referralUserCode: '',
    termsAndConditions: true,
    politician: false,
    smsNotification: false,
    emailNotification: false,
    acceptPhoneCalls: false,
    ...answers,
  };
  return ask(sandbox, 'registration/first-step', form, '', place);
};

/** The code from a mail with which a player sets a new password. */
async function newPasswordCode(sandbox: Sandbox, email: string): Promise<string> {
  await ask(sandbox, 'password-reset', { email });
  return (await mailedLink(sandbox, email)).searchParams.get('code') ?? '';
}

async function setPassword({ address }: Sandbox, code: string, password: string): Promise<void> {
  const body = new URLSearchParams({ code, password });
  await fetch(`${address}/new-password`, { method: 'POST', body });
}

/** The answer to a request without a session. */
const nobody = { message: 'Nobody is logged in' };

test.describe('the operator', () => {
  test('does not reveal whether a name is known', async ({ sandbox }) => {
    const { username } = await newPlayer(sandbox);

    const wrong = await logIn(sandbox, username, 'guess');

    expect(wrong.ovixResponseStatus).toBe('ERROR');
    expect(await logIn(sandbox, 'nobody', 'guess')).toEqual(wrong);
    expect(await ask(sandbox, 'password-reset', { email: 'nobody@nowhere.example' })).toEqual(
      await ask(sandbox, 'password-reset', { email: 'demo@sorvanqwel.example' }),
    );
  });

  test('knows a player by name and e-mail in any letter case', async ({ sandbox }) => {
    const { username, email, password } = await newPlayer(sandbox);

    for (const name of [username.toUpperCase(), email.toUpperCase()]) {
      expect((await logIn(sandbox, name, password)).ovixResponseStatus, name).toBe('OK');
    }
  });

  test('refuses after too many guesses, even the right password', async ({ sandbox }) => {
    const { username, password } = await newPlayer(sandbox);
    for (let guess = 0; guess < 5; guess++) await logIn(sandbox, username, 'guess');

    const blocked = await logIn(sandbox, username.toUpperCase(), password);
    const other = await logIn(sandbox, 'plain', 'Demo1234');

    expect(blocked.message).toMatch(/Try again in \d+ s/);
    expect(other.ovixResponseStatus).toBe('OK');
  });

  test('does not forget guesses when a similar name logs in', async ({ sandbox }) => {
    const username = `k${randomUUID()}@sorvanqwel.example`;
    const { password } = await sandbox.control('player/create', { username });
    // The sign for Kelvin, whose lower case is a "k" as well.
    const similar = username.replace('k', '\u212a');
    await register(sandbox, similar, 'Stranger123');

    for (let guess = 0; guess < 4; guess++) await logIn(sandbox, username, 'guess');
    await logIn(sandbox, similar, 'Stranger123');
    await logIn(sandbox, username, 'guess');

    expect((await logIn(sandbox, username, password)).message).toMatch(/^Too many attempts/);
  });

  test('lets a player in while strangers guess his password', async ({ sandbox }) => {
    const { username, password } = await newPlayer(sandbox);
    const stranger = newPlace();
    const guess = (place: Place) => logIn(sandbox, username, 'guess', place);
    await Promise.all(Array.from({ length: 30 }, () => guess(newPlace())));
    await Promise.all(Array.from({ length: 120 }, () => guess(stranger)));

    expect((await logIn(sandbox, username, password, stranger)).message).toMatch(/^Too many/);
    expect((await logIn(sandbox, username, password, newPlace())).ovixResponseStatus).toBe('OK');
    // Others sit at the same address as the stranger.
    expect((await logIn(sandbox, 'plain', 'Demo1234', stranger)).ovixResponseStatus).toBe('OK');
  });

  test('does not count logins with the right password', async ({ sandbox }) => {
    const { username, password } = await newPlayer(sandbox);
    for (let login = 0; login < 8; login++) {
      expect((await logIn(sandbox, username, password)).message).toBe('');
    }
  });

  test('counts guesses at a change of the password like those at a login', async ({ sandbox }) => {
    const { username, password } = await newPlayer(sandbox);
    const { token } = await sandbox.control('player/log-in', { player: username });
    const change = (guess: string, place?: Place) => {
      const form = { password: guess, newPassword: 'Second123', reNewPassword: 'Second123' };
      return ask(sandbox, 'password', form, String(token), place);
    };

    for (let guess = 0; guess < 5; guess++) await change('guess');

    expect((await change(password)).message).toMatch(/^Too many attempts/);
    expect((await logIn(sandbox, username, password)).message).toMatch(/^Too many attempts/);
    expect((await change(password, newPlace())).ovixResponseStatus).toBe('OK');
  });

  test('tells no program who is a player', async ({ sandbox }) => {
    const { username } = await newPlayer(sandbox, { registrationStatus: 1 });
    const { token } = await sandbox.control('player/log-in', { player: username });
    const program = newPlace();
    const form = {
      email: 'plain@sorvanqwel.example',
      password: 'x',
      rePassword: 'x',
      referralUserCode: '',
      termsAndConditions: true,
    };
    const askAll = (place: Place) =>
      Promise.all([
        ask(sandbox, 'registration/check/email', { email: form.email }, '', place),
        ask(
          sandbox,
          'registration/check/personal-number',
          { personalNumber: '0509988715025', country: 'RS' },
          String(token),
          place,
        ),
        ask(sandbox, 'registration/first-step', form, '', place),
        // Its answer takes longer when a mail is sent.
        ask(sandbox, 'password-reset', { email: form.email }, '', place),
      ]);

    const taken = await askAll(program);
    for (let question = 0; question < 20; question++) await askAll(program);
    const refused = await askAll(program);

    expect(await askAll(newPlace())).toEqual(taken);
    expect(refused.map(({ message }) => message)).toEqual([
      expect.stringMatching(/^Too many questions/),
      expect.stringMatching(/^Too many questions/),
      expect.stringMatching(/^Too many attempts/),
      expect.stringMatching(/^Too many attempts/),
    ]);
  });

  test('activates an account once and logs the player in', async ({ sandbox }) => {
    const { email, username, password } = await newPlayer(sandbox, { activated: false });
    expect((await logIn(sandbox, username, password)).data?.['errorStatus']).toBe('1');

    const mailed = async () => {
      await ask(sandbox, 'activation-mail', { email });
      return Object.fromEntries((await mailedLink(sandbox, email)).searchParams);
    };
    const [other, link] = [await mailed(), await mailed()];
    const { data } = await ask(sandbox, 'activation', link);
    const { token } = await ask(sandbox, 'exchange', { extkn: data?.['extkn'] });

    expect(await ask(sandbox, 'player', undefined, token)).toMatchObject({ userInfo: { email } });
    for (const spent of [link, other]) {
      expect((await ask(sandbox, 'activation', spent)).ovixResponseStatus).toBe('ERROR');
    }
    expect((await logIn(sandbox, email, password)).ovixResponseStatus).toBe('OK');
  });

  test('mails a new password though a stranger has asked for many mails', async ({ sandbox }) => {
    const { email } = await newPlayer(sandbox);
    const stranger = newPlace();
    const askAsStranger = () => ask(sandbox, 'password-reset', { email }, '', stranger);

    for (let mail = 0; mail < 5; mail++) await askAsStranger();

    expect((await askAsStranger()).message).toMatch(/^Too many attempts/);
    const earlier = await mailedLink(sandbox, email);
    expect(await newPasswordCode(sandbox, email)).not.toBe(earlier.searchParams.get('code'));
  });

  test('replaces a forgotten password and ends the old sessions', async ({ sandbox }) => {
    const { email, username, password } = await newPlayer(sandbox);
    const session = (await logIn(sandbox, username, password)).data;

    const code = await newPasswordCode(sandbox, email);
    for (const choice of ['short', 'Longer123', 'Second123']) {
      await setPassword(sandbox, code, choice);
    }

    expect((await logIn(sandbox, username, 'Longer123')).ovixResponseStatus).toBe('OK');
    expect(await ask(sandbox, 'player', undefined, session?.['token'])).toEqual(nobody);
  });
});

// The operator hashes and compares a password for a while, and other requests are served meanwhile.
test.describe('while a password is compared', () => {
  test('nobody waits, and the same registration is taken once', async ({ sandbox }) => {
    const email = `${randomUUID()}@sorvanqwel.example`;
    let answered = 0;
    const registrations = [1, 2, 3].map(async () => {
      const reply = await register(sandbox, email, 'Owner1234');
      answered++;
      return reply;
    });
    for (let request = 0; request < 3; request++) await ask(sandbox, 'countries/here');
    expect(answered).toBe(0);

    const [first, ...others] = await Promise.all(registrations);
    expect(first.ovixResponseStatus).toBe('OK');
    expect(others).toEqual([first, first]);
    // No other password was registered, so the link activates the account with this one.
    expect((await mailedLink(sandbox, email)).searchParams.has('em')).toBe(true);
  });

  test('long answers do not wait for all who log in', async ({ sandbox }) => {
    const place = newPlace();
    let answered = 0;
    const logins = Array.from({ length: 20 }, async (_, number) => {
      await logIn(sandbox, `nobody${number}`, 'guess', place);
      answered++;
    });
    await Promise.race(logins);

    const headers = { 'Accept-Encoding': 'br' };
    await (await fetch(`${sandbox.address}/ovix/configuration.json`, { headers })).text();

    expect(answered).toBeLessThan(10);
    await Promise.all(logins);
  });

  test('a new one ends the login with the old one', async ({ sandbox }) => {
    const { email, username, password } = await newPlayer(sandbox);
    const code = await newPasswordCode(sandbox, email);

    const logins = [1, 2, 3].map(() => logIn(sandbox, username, password));
    await setPassword(sandbox, code, 'Longer123');

    for (const { data } of await Promise.all(logins)) {
      expect(await ask(sandbox, 'player', undefined, data?.['token'])).toEqual(nobody);
    }
  });

  test('only one of two changes is made', async ({ sandbox }) => {
    const { username, password } = await newPlayer(sandbox);
    const sessions = [1, 2].map(() => sandbox.control('player/log-in', { player: username }));
    const tokens = (await Promise.all(sessions)).map(({ token }) => String(token));

    const change = (token: string, place: number) => {
      const newPassword = `Longer12${place}`;
      const form = { password, newPassword, reNewPassword: newPassword };
      return ask(sandbox, 'password', form, token);
    };
    const replies = await Promise.all(tokens.map(change));

    const made = replies.findIndex(({ ovixResponseStatus }) => ovixResponseStatus === 'OK');
    expect(replies[1 - made]).toEqual(nobody);
    expect((await logIn(sandbox, username, `Longer12${made}`)).ovixResponseStatus).toBe('OK');
  });

  test('an account that is activated takes no other registration', async ({ sandbox }) => {
    const { email, username, password } = await newPlayer(sandbox, { activated: false });
    await ask(sandbox, 'activation-mail', { email });
    const link = Object.fromEntries((await mailedLink(sandbox, email)).searchParams);

    const late = register(sandbox, email, 'Stranger123');
    await ask(sandbox, 'activation', link);

    expect((await late).data?.['email']).toMatch(/registered already/);
    expect((await logIn(sandbox, username, password)).ovixResponseStatus).toBe('OK');
  });
});

test('a link for a new password counts until one of them was used, whoever changes the old one', async ({
  sandbox,
}) => {
  const { email, username, password } = await newPlayer(sandbox);
  const [earlier, latest] = [
    await newPasswordCode(sandbox, email),
    await newPasswordCode(sandbox, email),
  ];
  const { token } = await sandbox.control('player/log-in', { player: username });
  const same = { password, newPassword: password, reNewPassword: password };
  for (let change = 0; change < 6; change++) {
    expect((await ask(sandbox, 'password', same, String(token))).ovixResponseStatus).toBe('OK');
  }

  await setPassword(sandbox, earlier, 'Longer123');
  await setPassword(sandbox, latest, 'Second123');

  expect((await logIn(sandbox, username, 'Longer123')).ovixResponseStatus).toBe('OK');
});

test('a player changes his password in the midst of everything and loses only his other sessions', async ({
  sandbox,
}) => {
  const [player, friend] = [await newBettor(sandbox), await newBettor(sandbox)];
  const other = await bettorNamed(sandbox, player.username);
  const pay = <T>({ ask: askAs }: Bettor, path: string, body: object) =>
    askAs<T>(`payments/${path}`, body, { 'Idempotency-Key': randomUUID() });
  const set = { player: player.username, number: '160000000012345557', status: 'VERIFIED' };
  await sandbox.control('bank-account/set', set);
  const proof = { documentType: 'CC', accountNumber: '160000000012345654', base64: '/9j/AAAA' };
  await player.ask('account/documents', proof);
  await player.ask('account/documents', { documentType: 'P', base64: '/9j/AAAA' });
  await placeTicket(sandbox, player, 100);
  const { oVixResponse } = await pay<TransferReply>(player, 'transfers', { amount: '150' });
  await pay(player, 'withdrawals', { origin: 'PAYOUT_ATM', amount: 600, account: '' });
  await sandbox.control('live/freeze');
  // Only matches with an even code have a video.
  const matches = [1, 2].map(() => sandbox.control('live/start-match', { home: 'A', away: 'B' }));
  const filmed = (await Promise.all(matches)).find(({ code }) => Number(code) % 2 === 0)!;
  const { address } = await player.ask<{ address: string }>(`live/streams/${String(filmed.code)}`);
  const money = ['account/balance', 'account/withdrawal', 'account/bank-accounts'];
  const others = ['account/documents', 'account/notifications', 'ticket/played?page=1'];
  const look = () => Promise.all([...money, ...others].map((path) => player.ask(path)));
  const before = await look();

  const passwords = { newPassword: 'Second123', reNewPassword: 'Second123' };
  await player.ask('account/password', { password: 'Demo1234', ...passwords });

  expect(await look()).toEqual(before);
  expect(await other.ask('account/player')).toEqual(nobody);
  expect((await fetch(address)).status, 'the video goes on').toBe(200);
  const captchaAnswer = await solveCaptcha(sandbox);
  const taken = { code: oVixResponse.message, captchaAnswer };
  expect(await pay(friend, 'transfers/confirmations', taken)).toMatchObject({
    transferRequest: { amount: 150 },
  });
  await sandbox.restore();
});

test('an address gets a mail each time it is registered, until it is activated', async ({
  sandbox,
}) => {
  const email = `${randomUUID()}@sorvanqwel.example`;
  const first = await register(sandbox, email, 'Owner1234');
  const link = await mailedLink(sandbox, email);

  expect(await register(sandbox, email, 'Owner1234')).toEqual(first);
  const other = await mailedLink(sandbox, email);
  expect(other.searchParams.get('em')).not.toBe(link.searchParams.get('em'));

  // The player may open any of them.
  const activation = await ask(sandbox, 'activation', Object.fromEntries(link.searchParams));
  expect(activation.ovixResponseStatus).toBe('OK');
  expect((await logIn(sandbox, email, 'Owner1234')).ovixResponseStatus).toBe('OK');
  expect((await register(sandbox, email, 'Owner1234')).data?.['email']).toMatch(/registered/);
  expect(await mailedLink(sandbox, email)).toEqual(other);
});

for (const passwords of [
  ['Stranger123', 'Owner1234'],
  ['Owner1234', 'Stranger123'],
  ['Owner1234', 'Stranger123', 'Owner1234'],
]) {
  test(`an address registered with ${passwords.join(', ')} gets a new password by mail`, async ({
    sandbox,
  }) => {
    const email = `${randomUUID()}@sorvanqwel.example`;
    const links: URL[] = [];
    for (const password of passwords) {
      const politician = password !== passwords.at(-1);
      expect((await register(sandbox, email, password, { politician })).message).toMatch(/a mail/);
      links.push(await mailedLink(sandbox, email));
    }

    const [activation, ...newPasswords] = links.map(({ searchParams }) => searchParams);
    const reply = await ask(sandbox, 'activation', Object.fromEntries(activation));
    expect(reply).toMatchObject({
      ovixResponseStatus: 'ERROR',
      message: expect.stringMatching(/Open the link in our latest mail/),
    });
    // The first of them is still valid after other registrations.
    await setPassword(sandbox, newPasswords[0].get('code') ?? '', 'Chosen123');

    for (const password of passwords) {
      expect((await logIn(sandbox, email, password)).ovixResponseStatus, password).toBe('ERROR');
    }
    expect((await logIn(sandbox, email, 'Chosen123')).ovixResponseStatus).toBe('OK');
    expect(await sandbox.control('player/show', { player: email })).toMatchObject({
      registration: { politician: false },
    });
  });
}

test('a stranger who registers an address too is not rewarded for its player', async ({
  sandbox,
}) => {
  const friends = await Promise.all([newPlayer(sandbox), newPlayer(sandbox)]);
  const shown = friends.map(({ username }) => sandbox.control('player/show', { player: username }));
  const [friend, stranger] = (await Promise.all(shown)).map(({ code }) => String(code));
  const email = `${randomUUID()}@sorvanqwel.example`;
  const inviter = async (password: string, referralUserCode: string) => {
    await register(sandbox, email, password, { referralUserCode });
    const { registration } = await sandbox.control('player/show', { player: email });
    return (registration as { referralUserCode: string }).referralUserCode;
  };

  await inviter('Owner1234', friend);
  expect(await inviter('Owner5678', friend), 'the owner has forgotten his password').toBe(friend);
  for (const password of ['Stranger123', 'Owner5678', 'Stranger123']) {
    expect(await inviter(password, stranger), password).toBe('');
  }
});

test('a stranger who registers an address all the time does not keep its owner out', async ({
  sandbox,
}) => {
  const email = `${randomUUID()}@sorvanqwel.example`;
  const stranger = newPlace();
  const registerFrom = (place: Place, password: string) =>
    register(sandbox, email, password, {}, place);
  for (let mail = 0; mail < 5; mail++) await registerFrom(stranger, 'Stranger123');
  expect((await registerFrom(stranger, 'Stranger123')).message).toMatch(/^Too many attempts/);

  expect((await registerFrom(newPlace(), 'Owner1234')).ovixResponseStatus).toBe('OK');
  const code = (await mailedLink(sandbox, email)).searchParams.get('code') ?? '';
  await setPassword(sandbox, code, 'Chosen123');

  expect((await logIn(sandbox, email, 'Chosen123')).ovixResponseStatus).toBe('OK');
});

test('a personal number has one player, however it is written', async ({ sandbox }) => {
  await newPlayer(sandbox, { personalNumber: 'L01X 00T47' });
  const { username } = await newPlayer(sandbox);
  const { token } = await sandbox.control('player/log-in', { player: username });

  const question = { personalNumber: 'l01 x00t47', country: 'DE' };
  expect(
    await ask(sandbox, 'registration/check/personal-number', question, String(token)),
  ).toMatchObject({ data: { isTaken: true } });
});

test('a second step that arrives late is told that other data counts', async ({ sandbox }) => {
  const { username } = await newPlayer(sandbox, { registrationStatus: 1 });
  const { token } = await sandbox.control('player/log-in', { player: username });
  const finish = async (firstname: string) => {
    const person = { firstname, lastname: 'Lee', country: 'DE', personalNumber: 'T22000129' };
    const home = { city: 'Ulm', street: 'Ring', streetNumber: '1', phoneNumber: '+4915123456789' };
    const birth = { gender: 'F', birthDay: 1, birthMonth: 2, birthYear: 1990 };
    const form = { ...person, ...home, ...birth };
    return (await ask(sandbox, 'registration/second-step', form, String(token))).ovixResponseStatus;
  };

  expect([await finish('Ann'), await finish('Ann'), await finish('Eve')]).toEqual([
    'OK',
    'OK',
    'ERROR',
  ]);
});

test('who sets a password by mail has proven his address', async ({ sandbox }) => {
  const { email, username } = await newPlayer(sandbox, { activated: false });

  await setPassword(sandbox, await newPasswordCode(sandbox, email), 'Longer123');

  expect((await logIn(sandbox, username, 'Longer123')).ovixResponseStatus).toBe('OK');
});

test('the operator trusts a document itself, not what is said about it', async ({ sandbox }) => {
  const { username } = await newPlayer(sandbox, { documentStatus: 0 });
  const { token } = await sandbox.control('player/log-in', { player: username });
  const send = async (base64: string) => {
    const document = { base64, documentType: 'ID', mediaType: 'jpeg', timeMs: Date.now() };
    return (await ask(sandbox, 'documents', document, String(token))).ovixResponseStatus;
  };

  expect(await send(btoa('<script>'))).toBe('ERROR');
  expect(await send('/9j/'.padEnd(3_000_000, 'A'))).toBe('ERROR');
  for (let document = 0; document < 10; document++) expect(await send('/9j/AAAA')).toBe('OK');
  expect(await send('/9j/AAAA'), 'nobody fills the operator with them').toBe('ERROR');
});

test('a player who waits for approval cannot get it by proving who he is', async ({ sandbox }) => {
  const { username, ask } = await newBettor(sandbox, { registrationStatus: 4, documentStatus: 0 });
  const { data } = await ask<Reply>('account/blinking/registration', {});
  const id = new URL(data!['url']).searchParams.get('id')!;
  const body = new URLSearchParams({ id, outcome: 'COMPLETED' });
  await fetch(`${sandbox.address}/blinking`, { method: 'POST', body });
  const after = { registrationStatus: 4, documentStatus: 1 };
  expect(await sandbox.control('player/show', { player: username })).toMatchObject(after);
});

test('a refused document leaves the earlier proof alone, and the player hears of both', async ({
  sandbox,
}) => {
  const { ask: askAs, username } = await newBettor(sandbox);
  await sandbox.control('player/set', { player: username, documentStatus: 0 });
  const judge = async (documentType: string, approved: boolean, accountNumber?: string) => {
    await askAs('account/documents', { base64: '/9j/AAAA', documentType, accountNumber });
    await sandbox.control('document/judge', { player: username, approved });
    const { documentStatus } = await sandbox.control('player/show', { player: username });
    const [{ title }] = await askAs<{ title: string }[]>('account/notifications');
    return { documentStatus, title };
  };
  const account = '160000000012345654';

  expect(await judge('ID', false)).toEqual({ documentStatus: 0, title: 'Document refused' });
  expect(await judge('ID', true)).toEqual({ documentStatus: 1, title: 'Document accepted' });
  expect(await judge('P', false)).toEqual({ documentStatus: 1, title: 'Document refused' });
  expect(await judge('CC', false, account)).toMatchObject({ title: 'Bank account refused' });
  expect(await judge('CC', true, account)).toMatchObject({ title: 'Bank account verified' });
  expect(await askAs('account/documents')).toEqual([
    { documentType: 'P', approved: false },
    { documentType: 'ID', approved: true },
    { documentType: 'ID', approved: false },
  ]);
});

test.describe('a limit of the player’s own', () => {
  const bet = async (sandbox: Sandbox, bettor: Bettor, payin: number) =>
    bettor.order(orderOf(await offerMatches(sandbox, 1.5), [1.5], payin));
  const set = (bettor: Bettor, limit: object) =>
    bettor.ask<LimitSavedReply>('account/limits', { period: 'daily', type: 'losses', ...limit });

  test('for losses counts what he has won', async ({ sandbox }) => {
    const bettor = await newBettor(sandbox);
    const { codes } = await placeTicket(sandbox, bettor, 300);
    await set(bettor, { amount: '400' });

    expect(await bet(sandbox, bettor, 200)).toMatchObject({
      outcome: 'refused',
      message: 'This stake exceeds your daily loss limit of 400,00\u00a0RSD.',
    });
    for (const match of codes)
      await sandbox.control('ticket/settle-match', { match, result: '1:0' });
    expect(await bet(sandbox, bettor, 200)).toMatchObject({ outcome: 'placed' });
  });

  for (const result of ['1:0', '0:1']) {
    test(`for losses is not changed by a free bet that ends ${result}`, async ({ sandbox }) => {
      const bettor = await newBettor(sandbox);
      const balance = { player: bettor.username, account: 'freebet', amount: 800 };
      await sandbox.control('balance/set', balance);
      await set(bettor, { amount: '500' });

      const [match] = await offerMatches(sandbox, 2);
      const freeBet = { ...orderOf([match], [2], 800), freeBet: true };
      expect(await bettor.order(freeBet)).toMatchObject({ outcome: 'placed' });
      await sandbox.control('ticket/settle-match', { match, result });

      expect(await bet(sandbox, bettor, 501)).toMatchObject({
        message: expect.stringMatching(/your daily loss limit/),
      });
      expect(await bet(sandbox, bettor, 500)).toMatchObject({ outcome: 'placed' });
    });
  }

  test('for bets forgets a stake that was given back, on the day of the stake', async ({
    sandbox,
  }) => {
    const bettor = await newBettor(sandbox);
    await set(bettor, { type: 'betting', amount: '400' });
    const [day, twoDays] = [86_400_000, 172_800];
    const stake = async () => {
      const { match } = await sandbox.control('offer/add-match', { league: 1, seconds: twoDays });
      await sandbox.control('offer/set-odd', { match, tipType: 1, odd: 2 });
      return uuidOf(await bettor.order(orderOf([Number(match)], [2], 300)));
    };

    await sandbox.control('ticket/cancel', { ticket: await stake() });
    const ticket = await stake();
    await sandbox.control('sandbox/set-clock', { offsetMs: day });
    await sandbox.control('ticket/cancel', { ticket });
    const nextDay = await bettorNamed(sandbox, bettor.username);

    expect(await nextDay.balance()).toBe(1000);
    expect(await bet(sandbox, nextDay, 401)).toMatchObject({
      message: expect.stringMatching(/your daily betting limit/),
    });
    // The matches of today have ended meanwhile, and the next flows need them.
    await sandbox.restore();
  });

  test('for deposits stops a voucher, which stays valid', async ({ sandbox }) => {
    const bettor = await newBettor(sandbox);
    await set(bettor, { type: 'deposite', amount: '1200' });
    const { code } = await sandbox.control('qr-voucher/create', { amount: 300 });
    const payIn = () =>
      bettor.ask(`payments/qr-vouchers/${String(code)}`, {}, { 'Idempotency-Key': randomUUID() });

    expect(await payIn()).toMatchObject({
      message: expect.stringMatching(/deposit limit/),
    });
    expect(await bettor.balance()).toBe(1000);
    await sandbox.control('player/set', { player: bettor.username, limits: [] });
    expect(await payIn()).toMatchObject({ ovixResponseStatus: 'OK' });
  });

  test('is lowered at once and drops the higher one that waited', async ({ sandbox }) => {
    const bettor = await newBettor(sandbox);
    const daily = async (amount: number) => {
      const { limits } = await set(bettor, { amount: String(amount) });
      return limits.find(({ type, period }) => type === 'losses' && period === 'daily');
    };

    expect(await daily(500)).toMatchObject({ amount: 500, next: null });
    expect(await daily(800)).toMatchObject({ amount: 500, next: { amount: 800 } });
    expect(await daily(300)).toMatchObject({ amount: 300, next: null });
    // Not an amount: nothing changes.
    expect(await daily(1e12)).toMatchObject({ amount: 300, next: null });
  });
});

test('a device joins all topics that it asks for, or none', async ({ sandbox }) => {
  const pushToken = randomUUID();
  const join = (topics: object) => ask(sandbox, 'push-topics', { pushToken, topics });
  const joined = () => sandbox.control('account/push-topics', { pushToken });

  await join({ a: 60, b: 1e300 });
  expect(await joined()).toEqual({ topics: [] });
  await join({ a: 60, b: 60, c: 60 });
  await ask(sandbox, 'push-topics/remove', { pushToken, topics: ['a', 'c'] });
  expect(await joined()).toEqual({ topics: ['b'] });
});

test('a break from play does not end later than ten years from now', async ({ sandbox }) => {
  const bettor = await newBettor(sandbox);
  const refused = {
    ovixResponseStatus: 'ERROR',
    message: expect.stringMatching(/^Choose an end within the next 10 years/) as unknown,
  };

  const year = 365 * 86_400_000;
  for (const [path, wanted] of [
    ['self-exclusion', { type: 'date', end: Date.now() + 11 * year }],
    // No date can be as late as these.
    ['self-exclusion', { type: 'date', end: 9e15 }],
    ['pause', { type: 'd', value: '99999999' }],
    ['pause', { type: 'm', value: '9'.repeat(15) }],
  ] as const) {
    expect(await bettor.ask(`account/${path}`, wanted), JSON.stringify(wanted)).toEqual(refused);
  }

  expect(await bettor.ask('account/pause')).toBeNull();
  const { username } = bettor;
  expect(await logIn(sandbox, username, 'Demo1234')).toMatchObject({ ovixResponseStatus: 'OK' });
});

test('a player was born on a day of the calendar, and not before 1900', () => {
  const days = [
    { year: 1900, month: 1, day: 1 },
    { year: 1988, month: 2, day: 29 },
    { year: 1990, month: 2, day: 29 },
    { year: 1899, month: 12, day: 31 },
    { year: 90, month: 3, day: 14 },
    { year: 1990.5, month: 3, day: 14 },
  ];
  expect(days.filter(isRealDay)).toEqual(days.slice(0, 2));
});

test('who has no access can neither bet nor play nor pay in', async ({ sandbox }) => {
  const bettor = await newBettor(sandbox);
  const codes = await offerMatches(sandbox, 2);
  const { code } = await sandbox.control('qr-voucher/create', { amount: 300 });
  const game = { gid: 101, frameReturnUrl: '', lobbyUrl: '' };
  const voucher = `payments/qr-vouchers/${String(code)}`;
  const reason = 'From here, you can neither bet nor play nor pay in.';

  await sandbox.control('config/restrict-access', { restricted: true });
  const answers = [
    await bettor.order(orderOf(codes, [2], 100)),
    await bettor.ask('casino/starts', { ...game, demo: false }),
    await bettor.ask('casino/starts', { ...game, demo: true }),
    await bettor.ask(voucher, {}, { 'Idempotency-Key': randomUUID() }),
  ];
  await sandbox.control('config/restrict-access', { restricted: false });

  expect(answers).toEqual(answers.map(() => expect.objectContaining({ message: reason })));
  expect(await bettor.balance()).toBe(1000);
});

test.describe('guesses', () => {
  for (const { name, secrets = 1, senders = 1, together, compared } of [
    { name: 'of one sender at one secret', compared: 5 },
    { name: 'of one sender at many secrets', secrets: 500, compared: 100 },
    { name: 'of many senders at one PIN', senders: 500, together: 20, compared: 20 },
    { name: 'of many senders at one password', senders: 500, compared: 500 },
  ]) {
    test(`${name}: ${compared} of 500 are compared`, () => {
      const limit = new GuessLimit(new Clock(), 60_000, together);
      const waits = Array.from({ length: 500 }, (_, guess) =>
        limit.take(`secret ${guess % secrets}`, `sender ${guess % senders}`),
      );
      expect(waits.filter((wait) => wait === 0)).toHaveLength(compared);
    });
  }

  test('that are right count for nobody', () => {
    const limit = new GuessLimit(new Clock(), 60_000, 20);
    for (let guest = 0; guest < 500; guest++) {
      const ticket = `ticket ${guest % 30}`;
      expect(limit.take(ticket, 'café')).toBe(0);
      limit.giveBack(ticket, 'café');
    }
  });

  test('can go on after a while', () => {
    const clock = new Clock();
    const limit = new GuessLimit(clock, 60_000);
    for (let guess = 0; guess < 5; guess++) limit.take('ticket', 'café');
    const wait = limit.take('ticket', 'café');
    clock.setOffset(wait * 1000);
    expect(wait).toBeGreaterThan(0);
    expect(limit.take('ticket', 'café')).toBe(0);
  });
});

test.describe('a session', () => {
  const hour = 3_600_000;
  for (const { name, remembered, pauses, alive } of [
    { name: 'ends after half a day without use', remembered: false, pauses: [13], alive: false },
    { name: 'lives on while it is used', remembered: false, pauses: [11, 11], alive: true },
    { name: 'that is remembered lives for weeks', remembered: true, pauses: [600], alive: true },
    { name: 'that is remembered ends too', remembered: true, pauses: [721], alive: false },
  ]) {
    test(name, () => {
      const clock = new Clock();
      const sessions = new Sessions(new DatabaseSync(':memory:'), clock);
      const { token } = sessions.open('mila', remembered);

      let hours = 0;
      const found = pauses.map((pause) => {
        clock.setOffset((hours += pause) * hour);
        return sessions.use(token);
      });

      expect(found.at(-1)).toBe(alive ? 'mila' : null);
    });
  }
});

test('messages to an idle player do not keep the session alive', () => {
  const clock = new Clock();
  const sessions = new Sessions(new DatabaseSync(':memory:'), clock);
  const { token } = sessions.open('mila', false);

  clock.setOffset(11 * 3_600_000);
  expect(sessions.playerOf(token)).toBe('mila');
  clock.setOffset(13 * 3_600_000);
  expect(sessions.playerOf(token)).toBeNull();
});

test.describe('the ledger', () => {
  function withMoney() {
    const ledger = new Ledger(new DatabaseSync(':memory:'), new Clock());
    const moved: string[] = [];
    const mila = { player: 'mila', account: 'cash', type: 'IN' } as const;
    ledger.settle((book) => book({ ...mila, amount: 1000 }));
    ledger.onMoved((player) => moved.push(player));
    return { ledger, mila, moved, balance: () => ledger.state('mila', 'cash').balance };
  }

  test('books all movements of a settlement or none', () => {
    const { ledger, mila, moved, balance } = withMoney();

    expect(() =>
      ledger.settle((book) => {
        book({ ...mila, amount: -600 });
        book({ ...mila, amount: -600 });
      }),
    ).toThrow(InsufficientFunds);

    expect(balance()).toBe(1000);
    expect(moved).toEqual([]);
  });

  test('holds back what a withdrawal reserves', () => {
    const { ledger, mila, moved } = withMoney();

    ledger.settle((book) => book({ ...mila, amount: -400, reserved: 400 }));

    expect(ledger.state('mila', 'cash')).toMatchObject({ balance: 600, reserved: 400 });
    expect(moved).toEqual(['mila']);
  });

  test('accepts no fractions of a hundredth', () => {
    const { ledger, mila } = withMoney();

    expect(() => ledger.settle((book) => book({ ...mila, amount: 0.1 + 0.2 }))).toThrow(TypeError);
  });
});
