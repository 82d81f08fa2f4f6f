import {
  firstScreenBudget,
  measureFirstOdds,
  measureFirstScreen,
  sizeOf,
  type Script,
} from '../tools/bench/first-screen.ts';
import { expect, test } from './client.ts';

function expectWithinBudget(scripts: Script[], lateKilobytes: number): void {
  const list = scripts.map(({ name, kilobytes }) => `${kilobytes.toFixed(1)} KB ${name}`);
  expect(
    sizeOf(scripts),
    `Search a file of dist/ for "selectors:" to see its components.\n${list.join('\n')}\n`,
  ).toBeLessThanOrEqual(firstScreenBudget.scriptKilobytes);
  expect(
    sizeOf(scripts.filter((script) => script.late)),
    'files that the page should name at once: npm run build does it, see tools/pack-scripts.ts',
  ).toBeLessThan(lateKilobytes);
}

test('the first screen keeps to its budget of scripts', async ({ page }) => {
  await page.goto('/');
  // On a slow machine a part from further down may come before the largest element stands.
  expectWithinBudget((await measureFirstScreen(page, 2)).scripts, 8);
});

test('the first odds keep to the same budget', async ({ page }) => {
  // The rows of the desktop are asked for by the client, since only this address needs them.
  expectWithinBudget(await measureFirstOdds(page, '/sr/ponuda'), 16);
});
