import type { Page } from '@playwright/test';
import { firstScreenBudget, measureFirstScreen, sizeOf } from '../tools/bench/first-screen.ts';
import { expect, test } from './client.ts';

/** On a slow machine a part from further down may come before the largest element stands. */
async function expectWithinBudget(page: Page, lateKilobytes = 8): Promise<void> {
  const { scripts } = await measureFirstScreen(page, 2);
  const list = scripts.map(({ name, kilobytes }) => `${kilobytes.toFixed(1)} KB ${name}`);
  expect(
    sizeOf(scripts),
    `What is in a file: npx ng build --stats-json\n${list.join('\n')}\n`,
  ).toBeLessThanOrEqual(firstScreenBudget.scriptKilobytes);
  expect(
    sizeOf(scripts.filter((script) => script.late)),
    'files that the page should name at once: npm run build does it, see tools/finish-build.ts',
  ).toBeLessThan(lateKilobytes);
}

test('the first screen keeps to its budget of scripts', async ({ page }) => {
  await page.goto('/');
  await expectWithinBudget(page);
});

test('the first odds keep to the same budget', async ({ page }, { project }) => {
  test.skip(project.name === 'desktop', 'its page has no odds yet');
  await page.goto('/sr/ponuda');
  await expectWithinBudget(page, 20);
});
