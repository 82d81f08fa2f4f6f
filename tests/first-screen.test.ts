import { firstScreenBudget, measureFirstScreen } from '../tools/first-screen.ts';
import { expect, test } from './client.ts';

test('the first screen keeps to its budget of scripts', async ({ page }) => {
  await page.goto('/');
  const { scripts, scriptKilobytes } = await measureFirstScreen(page, 2);

  const list = scripts.map(({ name, kilobytes }) => `${kilobytes.toFixed(1)} KB ${name}`);
  expect(
    scriptKilobytes,
    `What is in a file: npx ng build --stats-json\n${list.join('\n')}\n`,
  ).toBeLessThanOrEqual(firstScreenBudget.scriptKilobytes);
});
