/*
 * Checks docs/nginx.conf with a running web server in front of the sandbox. The suite is declared
 * once for each entry of programs and sends plain HTTP requests, to look at headers, caching, the
 * log and what reaches the back end. The last test runs once and lets a browser place a bet
 * through the same configuration, websocket included. The webServer fixture supplies the address
 * and the log.
 */
import { once } from 'node:events';
import { request, type IncomingMessage } from 'node:http';
import { offerMatches } from '../bettor.ts';
import { expect } from '../client.ts';
import { programs, test } from '../nginx.ts';
import { loggedIn } from '../players.ts';

for (const program of programs) {
  test.describe(`docs/nginx.conf, read by ${program},`, () => {
    test.use({ program });

    test('gives each page a nonce of its own', async ({ webServer }) => {
      const nonces: string[] = [];
      // The second address has a dot in its query and must still be answered with the page.
      for (const path of ['/', '/sr/ponuda?a=b.c']) {
        const answer = await fetch(webServer.address + path);
        const policy = answer.headers.get('Content-Security-Policy') ?? '';
        // If the policy has no nonce of 32 characters, "missing" takes its place, and the
        // comparison with the HTML fails with a readable message.
        const nonce = /'nonce-(\w{32})'/.exec(policy)?.[1] ?? 'missing';
        const html = await answer.text();
        expect(html).not.toContain('CSP_NONCE');
        expect(html).toContain(`ngcspnonce="${nonce}"`);
        nonces.push(nonce);
      }
      // A nonce that stayed the same between answers would pass the checks above, but not this
      // one.
      expect(nonces[0]).not.toBe(nonces[1]);
    });

    test('says what browsers may keep', async ({ webServer }) => {
      const page = await (await fetch(webServer.address)).text();
      // The name of the main script changes with its content, so it is read from the page.
      const script = /src="(main-.*?)"/.exec(page)![1];
      const answers = {
        '/sr/ponuda': [200, 'no-store'],
        [`/${script}`]: [200, 'public, max-age=31536000, immutable', 'br'],
        '/ngsw.json': [200, 'no-cache', 'br'],
        '/manifest.webmanifest': [200, 'no-cache'],
        '/chunk-ABCDEFGH.js': [404],
        // Without a nonce, it would be a page without styles.
        '/index.html': [404],
        '/ovix/configuration.json': [200, 'no-store', 'br'],
      };
      // What a row leaves out becomes null, which is also what headers.get gives for an absent
      // header. So [404] demands an answer without Cache-Control and Content-Encoding, and
      // "/sr/ponuda" must come unpacked although the request accepts "br".
      for (const [path, [status, kept = null, packed = null]] of Object.entries(answers)) {
        const answer = await fetch(webServer.address + path, {
          headers: { 'Accept-Encoding': 'br' },
        });
        // Soft checks let the loop go on, so one run reports each path that differs.
        expect.soft(answer.status, path).toBe(status);
        expect.soft(answer.headers.get('Cache-Control'), path).toBe(kept);
        expect.soft(answer.headers.get('Content-Encoding'), path).toBe(packed);
        expect.soft(answer.headers.get('Referrer-Policy'), path).toContain('strict-origin');
        expect.soft(answer.headers.get('Strict-Transport-Security'), path).toMatch(/^max-age=/);
      }
    });

    test('passes on photos and the time of the back end, and logs no secrets', async ({
      webServer,
    }) => {
      const answer = await fetch(`${webServer.address}/ovix/account/documents?token=secret`, {
        method: 'POST',
        headers: { 'Content-Type': 'application/json' },
        body: JSON.stringify({ picture: 'A'.repeat(3_000_000) }),
      });
      expect(answer.status).toBe(401);
      const ahead = Date.parse(answer.headers.get('Date')!) - Date.now();
      expect(Math.abs(ahead)).toBeLessThan(60_000);
      // The log may be written after the answer. Waiting for the path first also keeps the next
      // check from passing on an empty log.
      await expect.poll(() => webServer.log()).toContain('/ovix/account/documents');
      expect(webServer.log()).not.toContain('secret');
    });

    test('tells the back end who asks, whatever he says himself', async ({
      sandbox,
      webServer,
    }) => {
      const { username } = await sandbox.control('player/create');
      const logIn = async (address: string) => {
        const answer = await fetch(`${webServer.address}/ovix/account/login`, {
          method: 'POST',
          headers: { 'Content-Type': 'application/json', 'X-Forwarded-For': address },
          body: JSON.stringify({ username, password: 'guess', rememberMe: false }),
        });
        return ((await answer.json()) as { message: string }).message;
      };

      for (let guess = 0; guess < 5; guess++) await logIn(`10.0.0.${guess}`);
      expect(await logIn('10.0.0.5')).toMatch(/^Too many attempts/);
    });

    test('leads no stranger to the controls of the sandbox', async ({ webServer }) => {
      const { port } = new URL(webServer.address);
      // nginx takes this for an address below /ovix/, the sandbox does not.
      const path = '/ovix/..\\..\\control\\mailbox\\list';
      const headers = { 'Content-Type': 'application/json', Host: 'localhost' };
      // Node's request sends the path as it stands, whereas fetch would turn the backslashes into
      // slashes and resolve the dots first.
      const question = request({ port, path, method: 'POST', headers }).end('{}');
      const [answer] = (await once(question, 'response')) as [IncomingMessage];
      // Discards the body, which would otherwise hold the connection.
      answer.resume();
      expect(answer.statusCode).toBe(403);
    });
  });
}

// The web server stands first, so that it ends after the page.
test('a player bets behind a web server with docs/nginx.conf', async ({
  webServer,
  page,
  sandbox,
}) => {
  const { username } = await sandbox.control('player/create', { balance: 1000 });
  const [match] = await offerMatches(sandbox, 1.5);
  const path = `/sr/ponuda/fudbal/S/liga/1/special/domaci-v-gosti/${match}/true`;
  // The path from loggedIn is put behind the web server's address, so the session opens there and
  // not at the sandbox directly.
  await page.goto(webServer.address + (await loggedIn(sandbox, username, path)));
  await page.locator('tq-market .odd-btn').first().click();
  await page.getByRole('button', { name: 'Uplati tiket' }).click();
  await expect(page.locator('#ticket-notification-modal')).toContainText('je uplaćen');
  // The new balance comes over the websocket.
  await expect(page.locator('#header-balance').filter({ visible: true })).toHaveText('980,00');
});
