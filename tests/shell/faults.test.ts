/*
 * Causes two kinds of fault in a running client and checks that each is reported to the operator.
 * One is an exception thrown inside a listener, whose stack is then passed to a command that must
 * name the source line; the other is a script answered with 404.
 */
import { execFileSync } from 'node:child_process';
import { join } from 'node:path';
import type { Request } from '@playwright/test';
import type { FaultReport } from '../../app/platform/base/requests/fault-report.ts';
import { expect, openInside, test } from '../client.ts';

test.use({ expectedErrors: [/No frame|Failed to (fetch|load)|NG0750/] });

const root = join(import.meta.dirname, '../..');

test('the operator hears of a fault, and a command finds its line in the source', async ({
  page,
}) => {
  // The query is there to be left out: the report is expected to name the page as /sr/rezultati
  // alone.
  await page.goto('/sr/rezultati?token=secret');
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Rezultati');
  let request: Request | undefined;
  page.on('request', (sent) => {
    if (sent.url().endsWith('/ovix/faults')) request = sent;
  });
  // The listener that asks for a frame is added some time after the first screen.
  await expect(async () => {
    await page.evaluate(() => {
      const { requestAnimationFrame } = globalThis;
      // The replacement lasts for one event only. Listeners run before dispatchEvent returns, and
      // what they throw does not reach the caller, so the original is put back in any case.
      globalThis.requestAnimationFrame = () => {
        throw new Error('No frame');
      };
      document.dispatchEvent(new Event('submit'));
      globalThis.requestAnimationFrame = requestAnimationFrame;
    });
    expect(request).toBeDefined();
  }).toPass();

  const { message, stack, ...circumstances } = request!.postDataJSON() as FaultReport;
  expect((await request!.response())?.ok()).toBe(true);
  expect(message).toBe('No frame');
  expect(circumstances).toMatchObject({ page: '/sr/rezultati', language: 'sr' });
  const found = execFileSync('node', ['tools/read-stack.ts'], { cwd: root, input: stack });
  expect(found.toString()).toMatch(/app\/shell\/first-fault\.ts:\d+:\d+/);
});

test('the operator hears of a file of the client that is missing', async ({ page }) => {
  await page.goto('/sr/rezultati');
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Rezultati');
  const told = page.waitForRequest(
    (request) => request.url().endsWith('/faults') && /chunk-[\w-]+\.js/.test(request.postData()!),
  );
  await page.route(/chunk-.*\.js/, (route) => route.fulfill({ status: 404 }));
  await openInside(page, '/sr/turniri');

  await told;
});
