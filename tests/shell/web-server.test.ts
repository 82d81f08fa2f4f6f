import { randomUUID } from 'node:crypto';
import { once } from 'node:events';
import { readdirSync, readFileSync } from 'node:fs';
import type { IncomingMessage } from 'node:http';
import { mock } from 'node:test';
import { WebSocket } from 'ws';
import { Sessions } from '../../sandbox/account/sessions.ts';
import { senderOf } from '../../sandbox/server/sender.ts';
import { compareContract } from '../../tools/contract/main.ts';
import { compareProviders } from '../../tools/list-providers.ts';
import { newBettor, offerMatches, orderOf } from '../bettor.ts';
import { expect, test, type Sandbox } from '../client.ts';

/**
 * Only the part of the OpenAPI document that the sweep over all addresses needs: path, then
 * method, then parameters. Path and query parameters share one list and differ by their field
 * "in".
 */
interface Contract {
  paths: Record<string, Record<string, { parameters?: Parameter[] }>>;
}

interface Parameter {
  name: string;
  in: string;
  schema?: { enum?: string[] };
}

test('an unreadable address is refused, and the next request answered', async ({ sandbox }) => {
  // The path is two slashes, which a URL parser takes for the start of a host without a name, so
  // it cannot be resolved against a base. The second request shows that the server has survived
  // the first.
  expect((await fetch(`${sandbox.address}//`)).status).toBe(400);
  expect((await fetch(sandbox.address)).status).toBe(200);
});

test('only documents may be long, and who sends too much hears it', async ({ sandbox }) => {
  const { ask } = await newBettor(sandbox);
  const base64 = `/9j/${'A'.repeat(2_000_000)}`;
  const document = { documentType: 'ID', mediaType: 'jpeg', timeMs: 0, base64 };
  // The same body goes to two paths, and only the first takes it, so the limit depends on the path
  // and not on the content.
  expect(await ask('account/documents', document)).toMatchObject({ ovixResponseStatus: 'OK' });
  expect(await ask('offer/favorites', document)).toEqual({ message: 'The request is too large' });
  // Fifty thousand empty lists make only about 150 kB of JSON, little beside the text of two
  // million characters. They are refused all the same, because the allowance is for one long text
  // and not for many values.
  const lists = Array.from({ length: 50_000 }, () => []);
  expect(await ask('account/documents', { ...document, lists })).toEqual({
    message: 'Only a text can be so long',
  });
});

test('whatever somebody sends, no address fails', async ({ sandbox }) => {
  const { paths } = JSON.parse(readFileSync('docs/openapi.json', 'utf8')) as Contract;
  // Each word is awkward in its own way: empty, a fraction, negative, far beyond the safe
  // integers, a name inherited by every object, a date that does not exist, a zero byte, and an
  // escape on which decodeURIComponent throws.
  const words = ['', '1.01', '-1', '1e300', 'constructor', '31.02.99999', '%00', '%ZZ'];
  // From no body and broken JSON to valid JSON of the wrong shape. JSON.parse turns 1e999 into
  // Infinity, so even a field that is a number need not be finite.
  const bodies = ['', '{', 'null', '[null]', '{}', '{"id":{},"amount":1e999,"slip":[],"topics":1}'];
  const { token } = await sandbox.control('player/log-in', { player: 'demo' });
  // Failures are gathered instead of thrown, so that one run names every address that breaks.
  const failed: string[] = [];
  const send = async (method: string, path: string, body?: string) => {
    // Once as a stranger and once as a logged-in player, because without a token many a request
    // may end before it reaches the code that reads its values.
    for (const Authorization of ['', `Bearer ${String(token)}`]) {
      const options = { method: method.toUpperCase(), headers: { Authorization }, body };
      const { status } = await fetch(sandbox.address + path, options);
      // A refusal in the 400s is a proper answer to nonsense; only a status from 500 up counts as
      // a failure.
      if (status >= 500) failed.push(`${status} ${method} ${path} ${body ?? ''}`);
    }
  };
  for (const [path, methods] of Object.entries(paths)) {
    for (const [method, { parameters = [] }] of Object.entries(methods)) {
      const names = parameters.filter((one) => one.in === 'query').map(({ name }) => name);
      // Values that the path accepts, so that a bad query is not hidden behind a bad path. They
      // come from the first parameter with an enum, or else it is 1.
      const lists = parameters.find(({ schema }) => schema?.enum)?.schema?.enum ?? ['1'];
      const addresses = words.flatMap((word, place) => {
        // The words take turns with the valid values: with three of them, the eight words get
        // numbers 0, 1, 2, 0, 1, 2, 0, 1.
        const known = path.replace(/{\w+}/g, lists[place % lists.length]);
        return [path.replace(/{\w+}/g, word), ...names.map((name) => `${known}?${name}=${word}`)];
      });
      // Only a POST carries a body. The single undefined keeps the loop below running once for
      // other methods, for which fetch may refuse a body.
      const sent = method === 'post' ? bodies : [undefined];
      // A path without placeholders comes out the same for all eight words, and the set sends it
      // once.
      for (const address of new Set(addresses)) {
        // The bodies for one address go out together, but the addresses follow one another, so at
        // most six requests are open at a time.
        await Promise.all(sent.map((body) => send(method, address, body)));
      }
    }
  }
  // The requests with a token may have changed data. Restoring comes before the expectation,
  // because a failed expectation would skip it.
  await sandbox.restore();
  expect(failed).toEqual([]);
});

test('names that every object has are words like others', async ({ sandbox }) => {
  const { ask } = await newBettor(sandbox);
  const order = orderOf(await offerMatches(sandbox, 1.5), [1.5], 200);
  const [match] = order.slip.matches;
  // Copies the valid order down to its first pick and changes nothing but the special value, so
  // the order itself stays usable for the next case.
  const orderWith = (specialValue: string) => {
    const picks = [{ ...match.picks[0], specialValue }];
    return { ...order, slip: { ...order.slip, matches: [{ ...match, picks }] } };
  };
  // Turning this object into a text throws a TypeError, since its own toString is not a function.
  // It stands where the server expects a text or a number.
  const thing = { toString: 1 };
  const orders = () => `ticket/orders/${randomUUID()}`;
  for (const [path, body] of [
    [orders(), orderWith('toString')],
    [orders(), orderWith('__proto__')],
    [orders(), { ...order, slip: { ...order.slip, hits: { 1: [thing] } } }],
    ['payments/withdrawals', { origin: 'PAYOUT_ATM', amount: thing }],
    ['account/push-topics/remove', { pushToken: 'any', topics: [thing] }],
  ] as const) {
    const answer = await ask(path, body, { 'Idempotency-Key': randomUUID() });
    // Any other answer will do, a refusal included. The body is added to the message because the
    // cases share this one line.
    expect(answer, JSON.stringify(body)).not.toEqual({ message: 'Internal error' });
  }
});

/** A connection of a player who has just logged in, with the kinds of the messages that it gets. */
async function connect(sandbox: Sandbox, player: string) {
  const { token } = await sandbox.control('player/log-in', { player });
  const socket = new WebSocket(`${sandbox.address}/ovix/socket`);
  // The listener goes on filling this list after the function has returned, so a test can read
  // later messages from it.
  const told: string[] = [];
  socket.on('message', (data: Buffer) => {
    const { kind } = JSON.parse(data.toString()) as { kind: string };
    // Messages of the kind "live" are left out, so that tests can compare the whole list exactly.
    if (kind !== 'live') told.push(kind);
  });
  // The ws library throws when something is sent before the connection is open.
  await once(socket, 'open');
  socket.send(JSON.stringify({ kind: 'hello', token }));
  // Waiting for the welcome makes sure that the server has taken the token before the test goes
  // on.
  await expect.poll(() => told).toEqual(['welcome']);
  return { token, told, socket };
}

test('what all read alike is written once for each language', async ({ sandbox }) => {
  const read = async (language: string) => {
    const headers = { 'Accept-Language': language };
    return (await fetch(`${sandbox.address}/ovix/offer/definitions`, { headers })).text();
  };
  // Without a replacement the spy still calls the real function and only records the calls.
  const writing = mock.method(JSON, 'stringify');
  const answers = await Promise.all(['sr', 'en', 'sr', 'en', 'sr', 'en'].map(read));
  writing.mock.restore();
  // The server and the test write other JSON too, so only records with their own betLines count.
  // Object() lets hasOwn accept null and undefined as well.
  const written = writing.mock.calls.filter(({ arguments: [record] }) =>
    Object.hasOwn(Object(record) as object, 'betLines'),
  );
  // Six requests in two languages arrive together, so one writing for each language makes two.
  // Fewer is fine, as a text kept from earlier needs no writing.
  expect(written.length).toBeLessThanOrEqual(2);
  const [serbian, english] = answers;
  expect(answers).toEqual([serbian, english, serbian, english, serbian, english]);
  // The doubled backslash looks for the escape sequence itself: the answer is compared as raw
  // text, in which the letter is written as an escape.
  expect(serbian).toContain('Kona\\u010dan ishod');
  expect(english).not.toContain('ishod');
  expect(await read('fr'), 'without texts of its own').toBe(english);
});

test('a message to a player reaches his open sessions, and nobody looks up the others', async ({
  sandbox,
}) => {
  const [one, other] = [await newBettor(sandbox), await newBettor(sandbox)];
  const here = await connect(sandbox, one.username);
  const left = await connect(sandbox, one.username);
  const others = await Promise.all(
    Array.from({ length: 5 }, () => connect(sandbox, other.username)),
  );
  // This ends the session but not the socket, which stays open and must no longer get what is
  // meant for the player.
  await one.ask('account/logout', { token: left.token });

  // The spy starts only after all seven sockets have said hello, so that lookups made while
  // connecting are not counted.
  const look = mock.method(Sessions.prototype, 'playerOf');
  await sandbox.control('ticket/send-event', { player: one.username, stream: 'back', payload: {} });
  look.mock.restore();
  // The reload goes to every socket, logged in or not, and serves as an end mark. A socket keeps
  // the order of its messages, so once the reload is there, an earlier ticket event would be there
  // too.
  await sandbox.control('socket/reload', { part: 'RELOAD_IPARAMS' });

  const everybody = [here, left, ...others];
  await expect.poll(() => everybody.every(({ told }) => told.includes('reload'))).toBe(true);
  expect(here.told).toEqual(['welcome', 'ticket-event', 'reload']);
  for (const { told } of [left, ...others]) expect(told).toEqual(['welcome', 'reload']);
  // Two of the seven sockets said hello as this player, and the count matches them. Looking up
  // everybody would make seven.
  expect(look.mock.callCount()).toBe(2);
  for (const { socket } of everybody) socket.terminate();
});

test.describe('the content policy lets in', () => {
  const host = 'https://partner.example';
  const scriptUrls = (name: string) => ({ key: 'scriptUrls', value: { [name]: `${host}/a.js` } });
  for (const { name, setting, rules } of [
    {
      name: 'only what partners show',
      setting: { key: 'outsidePages', value: [`${host}/promo`] },
      rules: ['img-src', 'frame-src'],
    },
    {
      name: 'each partner of a list that is one text',
      setting: { key: 'outsidePages', value: `https://first.example#${host}` },
      rules: ['img-src', 'frame-src'],
    },
    {
      name: 'scripts of a registered provider',
      setting: scriptUrls('sportradar'),
      rules: ['script-src', 'img-src', 'connect-src'],
    },
    { name: 'nothing of an unknown one', setting: scriptUrls('other'), rules: [] },
  ]) {
    test(name, async ({ sandbox }) => {
      await sandbox.control('config/set-property', setting);
      const policy = (await fetch(sandbox.address)).headers.get('Content-Security-Policy') ?? '';
      const allowed = policy.split('; ').filter((rule) => rule.split(' ').includes(host));
      // The order counts too: the rules are expected in the order in which the policy lists them.
      expect(allowed.map((rule) => rule.split(' ')[0])).toEqual(rules);
      await sandbox.restore();
    });
  }
});

test('no site can frame the operator’s own pages, but the client its stand-ins', async ({
  sandbox,
}) => {
  const policyOf = async (url: string) => (await fetch(url)).headers.get('Content-Security-Policy');

  const own = ['/new-password', '/blinking', '/mailbox', '/document-desk'];
  const desks = ['/payouts', '/atm', '/bank'].map((path) => sandbox.outsideAddress + path);
  for (const url of [...own.map((path) => sandbox.address + path), ...desks])
    expect(await policyOf(url), url).toBe("frame-ancestors 'none'");
  // These two answers carry no policy at all, which leaves the client free to show them in a
  // frame.
  expect(await policyOf(`${sandbox.address}/ovix/outside/prize-contest`)).toBeNull();
  expect(await policyOf(`${sandbox.outsideAddress}/tracker`)).toBeNull();
});

test('a page of another site can neither read nor send what only a stand-in’s own page needs', async ({
  sandbox,
}) => {
  const { address, outsideAddress } = sandbox;
  const ask = (url: string, origin: string, method = 'GET') =>
    fetch(url, { method, headers: { Origin: origin }, body: method === 'POST' ? '{}' : undefined });
  // A browser lets a script read an answer from another origin only with this header. The question
  // is asked in the name of the client's own address, so a missing header shuts out even the
  // client.
  const isReadable = async (path: string) =>
    (await ask(outsideAddress + path, address)).headers.has('Access-Control-Allow-Origin');

  const desks = ['/payouts', '/shop-payouts', '/atm', '/bank', '/shop-desk', '/vcash'].map(
    (path) => outsideAddress + path,
  );
  for (const url of [...desks, `${address}/document-desk`, `${address}/new-password`]) {
    // The origin is judged before the content: the same empty object gets 403 from a foreign page
    // and 400 from its own.
    expect((await ask(url, 'https://other.example', 'POST')).status, url).toBe(403);
    // The same from its own page is only incomplete.
    expect((await ask(url, new URL(url).origin, 'POST')).status, url).toBe(400);
  }
  for (const path of ['/payouts', '/bank', '/voucher-seller', '/games/any'])
    expect(await isReadable(path), path).toBe(false);
  // The scripts of these providers run in the client's page.
  for (const path of ['/payten/key', '/unread', '/content/pages', '/matches/any'])
    expect(await isReadable(path), path).toBe(true);
});

test('the cookie that recognises a browser stays within https', async ({ sandbox }) => {
  for (const scheme of ['http', 'https']) {
    // The connection to the sandbox stays the same in both rounds; only this header tells the
    // server which scheme the browser used in front of it.
    const answer = await fetch(sandbox.address, { headers: { 'X-Forwarded-Proto': scheme } });
    expect(/; Secure/.test(answer.headers.get('Set-Cookie')!)).toBe(scheme === 'https');
  }
});

test('only a trusted web server says who has sent a request', () => {
  const web = '10.0.0.1';
  // Each row holds the address of the connection, the forwarded header and the expected sender.
  // The header counts only if the connection comes from the listed web server, also when written
  // as IPv4 within IPv6. Of several entries the last one counts, since the web server added it.
  // IPv6 senders are cut to their first four groups: 2001:db8::1 becomes 2001:db8:0:0, while ::1
  // stays whole.
  for (const [neighbour, forwarded, sender] of [
    [web, '1.1.1.1', '1.1.1.1'],
    [`::ffff:${web}`, '6.6.6.6, 1.1.1.1', '1.1.1.1'],
    [web, undefined, web],
    ['1.1.1.1', '6.6.6.6', '1.1.1.1'],
    // One customer has all addresses of such a network.
    [web, '2001:db8:0:7:a:b:c:d', '2001:db8:0:7'],
    [web, '2001:db8:0:7::1', '2001:db8:0:7'],
    ['2001:db8::1', undefined, '2001:db8:0:0'],
    ['::1', undefined, '::1'],
  ] as const) {
    const request = {
      headers: { 'x-forwarded-for': forwarded },
      socket: { remoteAddress: neighbour },
    } as unknown as IncomingMessage;
    expect(senderOf(request, [web]), `${neighbour}: ${forwarded}`).toBe(sender);
  }
});

test('a phone in the same network finds the stand-ins of outside providers', async ({
  request,
  sandbox,
}) => {
  // The expected address joins the host name that the phone used with the port of the outside
  // server. Port 4200 from the Host header must not be carried over.
  const outside = `http://192.168.1.5:${new URL(sandbox.outsideAddress).port}`;
  const options = { headers: { Host: '192.168.1.5:4200' } };
  const configuration = await request.get(`${sandbox.address}/ovix/configuration.json`, options);
  expect(await configuration.text()).toContain(`${outside}/scripts/chat.js`);
  const page = await request.get(sandbox.address, options);
  const policy = page.headers()['content-security-policy'];
  // The space or semicolon at the end keeps a longer port number from matching.
  expect(policy).toMatch(new RegExp(`script-src 'self' ${outside}[ ;]`));
});

test('the page about outside providers lists those of the register', () => {
  const { current, wanted } = compareProviders();
  // The second argument is printed with a failure and names the command that belongs to it.
  expect(current, 'npm run providers').toBe(wanted);
});

test('the contract of the back end is that of the code', async () => {
  const files = await compareContract();
  // Only the paths of differing files go into the expectation, so a failure does not print whole
  // files.
  const outdated = files.filter(({ current, wanted }) => current !== wanted);
  expect(
    outdated.map(({ path }) => path),
    'npm run contract',
  ).toEqual([]);
});

test('the page about the phone apps names all that the client asks of the phone', () => {
  const calls = readFileSync('app/platform/native/native-bridge.ts', 'utf8');
  const rows = readFileSync('docs/phone-apps.md', 'utf8').split('\n');
  // Finds calls whose first two arguments are texts, the first with a capital letter. A call with
  // 'Camera' and 'open' needs one line of the page that holds both names in backticks; two
  // separate lines do not count.
  const missing = [...calls.matchAll(/\(\s*'([A-Z]\w+)',\s*'(\w+)'/g)]
    .map(([, plugin, method]) => [`\`${plugin}\``, `\`${method}\``])
    .filter((names) => !rows.some((row) => names.every((name) => row.includes(name))));
  expect(missing).toEqual([]);
});

test('the page about texts and pictures names all symbols of tiles', () => {
  const tiles = readdirSync('sandbox/pictures/icons').map((file) => file.replace('.svg', ''));
  const text = readFileSync('docs/texts.md', 'utf8');
  // The backticks make the name count as a whole, so an icon called ball is not found inside
  // football.
  expect(tiles.filter((name) => !text.includes(`\`${name}\``))).toEqual([]);
});

test('controls, mailbox and document desk open only under the names of this machine', async ({
  request,
  sandbox,
}) => {
  const { port } = new URL(sandbox.address);
  const answers = async (host: string) => {
    // All three requests go to the same real address; only the Host header pretends another name.
    const headers = { Host: `${host}:${port}` };
    const mailbox = await request.get(`${sandbox.address}/mailbox`, { headers });
    const desk = await request.get(`${sandbox.address}/document-desk`, { headers });
    const control = await request.post(`${sandbox.address}/control/mailbox/list`, {
      headers,
      data: {},
    });
    return [mailbox.status(), desk.status(), control.status()];
  };

  for (const own of ['localhost', '127.0.0.1', '[::1]'])
    expect(await answers(own)).toEqual([200, 200, 200]);
  // The owner of such a name can let it lead to this machine.
  for (const other of ['rebound.example', 'localhost.example']) {
    // A name that merely begins with localhost is refused as well, so the host has to match as a
    // whole.
    expect(await answers(other)).toEqual([403, 403, 403]);
  }
});
