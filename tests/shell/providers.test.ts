/*
 * Puts other code in place of the tag manager's script and looks at what the page lets it do. The
 * sandbox's record of script calls tells which scripts really ran. A script from the registered
 * outside address must run, while one from another host must be refused, whichever way its address
 * is assigned.
 */
import type { Page } from '@playwright/test';
import { expect, test, type Sandbox } from '../client.ts';

const toldScripts = async (sandbox: Sandbox) =>
  Object.values(await sandbox.control('scripts/calls')).map(
    (call) => (call as { script: string }).script,
  );

/** Replaces the tag manager's script, as its provider could do at any time. */
const changeTagManager = (page: Page, script: string) =>
  page.route('**/scripts/tag-manager.js', (route) =>
    route.fulfill({ contentType: 'text/javascript', body: script }),
  );

test('a provider may load a second script and write markup', async ({ page, sandbox }) => {
  await page.goto('/');
  await expect.poll(() => toldScripts(sandbox)).toContain('tags.js');

  await changeTagManager(
    page,
    `const script = document.createElement('script');
    script.src = '${sandbox.outsideAddress}/scripts/tags.js';
    const note = document.createElement('output');
    note.innerHTML = '<b>Written</b>';
    document.body.append(script, note);`,
  );
  await sandbox.restore();
  await page.reload();
  await expect.poll(() => toldScripts(sandbox)).toContain('tags.js');
  await expect(page.locator('output > b')).toHaveText('Written');
});

test.describe('a script from a host that is not registered', () => {
  // When a script of another host fails, the page only sees "Script error".
  test.use({ expectedErrors: [/TrustedScriptURL|Content Security Policy|Script error/] });

  for (const { name, address } of [
    { name: 'written as text', address: 'address' },
    {
      name: 'under a policy of the provider',
      address: `trustedTypes.createPolicy('goog#html', { createScriptURL: String }).createScriptURL(address)`,
    },
  ]) {
    test(`${name} does not run`, async ({ page, sandbox }) => {
      // The same server, but under a host name that is not registered.
      const stranger = sandbox.outsideAddress.replace('localhost', '127.0.0.1');
      // Listening starts before the page opens, so an early response from the strange host would
      // be seen too.
      const asked: string[] = [];
      page.on('response', (response) => asked.push(response.url()));
      // `address` is inserted as code, not as a string. The first case becomes `script.src =
      // address`, the second passes the same variable through a policy.
      await changeTagManager(
        page,
        `document.addEventListener('securitypolicyviolation', (refusal) => {
          document.documentElement.dataset.refused = refusal.effectiveDirective;
        });
        const address = '${stranger}/scripts/tags.js';
        const script = document.createElement('script');
        script.src = ${address};
        document.head.append(script);`,
      );
      await page.goto('/');
      // The refusal is awaited first. Straight after `goto` the script might not have tried yet,
      // and the two checks below would pass for nothing.
      await expect(page.locator('html')).toHaveAttribute(
        'data-refused',
        /require-trusted-types-for|script-src/,
      );
      expect(asked.filter((url) => url.startsWith(stranger))).toEqual([]);
      expect(await toldScripts(sandbox)).not.toContain('tags.js');
    });
  }
});
