import { firstScreenBudget, measureFirstScreen, sizeOf } from '../tools/first-screen.ts';
import { expect, test } from './client.ts';

test('the first screen keeps to its budget of scripts', async ({ page }) => {
  await page.goto('/');
  const { scripts } = await measureFirstScreen(page, 2);

  const list = scripts.map(({ name, kilobytes }) => `${kilobytes.toFixed(1)} KB ${name}`);
  expect(
    sizeOf(scripts),
    `What is in a file: npx ng build --stats-json\n${list.join('\n')}\n`,
  ).toBeLessThanOrEqual(firstScreenBudget.scriptKilobytes);
  expect(
    sizeOf(scripts.filter((script) => script.late)),
    'files that the page should name at once: npm run build does it, see tools/finish-build.ts',
  ).toBeLessThan(8);
});
