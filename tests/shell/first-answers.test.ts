import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from '@playwright/test';
import { expect, test } from '../client.ts';

const read = (name: string) => readFileSync(join(import.meta.dirname, '../../docs', name), 'utf8');
const guide = read('first-answers.md');
const recordsIn = (text: string) =>
  [...text.matchAll(/```json\n(.*?)```/gs)].map(([, json]) => JSON.parse(json) as object);

/** The client speaks with a back end that knows only the answers of the guide. */
async function answerByGuide(page: Page): Promise<void> {
  const [configuration] = recordsIn(read('settings.md'));
  const answers = Object.assign(
    { '/ovix/configuration.json': configuration },
    ...recordsIn(guide),
  ) as Record<string, unknown>;
  await page.route(/\/ovix\/(?!translations|img)/, (route) => route.fulfill({ status: 404 }));
  // The route that is added last is asked first.
  for (const [path, json] of Object.entries(answers).reverse()) {
    await page.route(`**${path}*`, (route) => route.fulfill({ json }));
  }

  const talk = [...guide.matchAll(/^(client|you): +(.*"kind":"(\w+)".*)$/gm)];
  await page.routeWebSocket('**/ovix/socket', (socket) =>
    socket.onMessage((message) => {
      const { kind } = JSON.parse(String(message)) as { kind: string };
      const place = talk.findIndex(([, who, , asked]) => who === 'client' && asked === kind);
      for (const [, who, text] of place < 0 ? [] : talk.slice(place + 1)) {
        if (who === 'client') break;
        socket.send(text);
      }
    }),
  );
}

test('the first answers of the guide are enough for a match with its odds', async ({ page }) => {
  await answerByGuide(page);
  const [start, ...pages] = [...guide.matchAll(/`(\/en\/.*?)`/g)].map(([, path]) => path);
  await page.goto(start);
  await expect(page.getByRole('link', { name: 'Betting', exact: true }).first()).toBeVisible();

  expect(pages).toHaveLength(3);
  for (const path of pages) {
    // Without a greeting over the websocket, the client does not ask what it has missed, and locks the odds later.
    const caughtUp = page.waitForResponse('**/ovix/offer/changes');
    await page.goto(path);
    await caughtUp;
    await expect(page.getByRole('button', { name: '1.85' }).first()).toBeVisible();
  }
  await expect(page.getByRole('heading', { name: 'Total goals' })).toBeVisible();
});
