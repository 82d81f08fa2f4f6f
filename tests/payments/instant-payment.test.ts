/*
 * Checks payments by a code that the player scans, which the provider shows in a frame under the
 * form. openForm chooses the method, askForCode asks for the code, and the tests then press
 * "Plati" on the provider's page in place of the bank. The transaction-reference on ips-component
 * tells one payment from the next. Time is moved by the clock of the sandbox or of the page, and
 * an "online" event stands for a line that has come back.
 */
import { randomUUID } from 'node:crypto';
import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { newBettor } from '../bettor.ts';
import { told, tryAgainFor } from '../card-payments.ts';
import { expect, failUntilTriedAgain, test, type Sandbox, readAndTap } from '../client.ts';
import { loggedIn } from '../players.ts';

const amountField = (page: Page) => page.getByRole('textbox', { name: 'Iznos' });
const nextButton = (page: Page) => page.getByRole('button', { name: 'Sledeći korak' });
/** The provider's page with the code. */
const codePage = (page: Page) => page.frameLocator('ips-component iframe');

/** Opens the method for a new player. */
async function openForm(page: Page, sandbox: Sandbox) {
  const bettor = await newBettor(sandbox);
  await page.goto(await loggedIn(sandbox, bettor.username, '/sr/bank-payin'));
  const tile = page.getByRole('button', { name: 'IPS skeniraj' });
  await tile.click();
  // The form of the method before has a box with the same name.
  await expect(tile).toHaveAttribute('aria-pressed', 'true');
  return bettor;
}

async function askForCode(page: Page, amount: string): Promise<void> {
  await amountField(page).fill(amount);
  await page.getByRole('checkbox', { name: /uslove plaćanja/i }).check();
  // A double tap, so each test that asks for a code this way also puts up with a second tap on the
  // button.
  await nextButton(page).dblclick();
}

test('a code pays what stands in the field by then, once, and the form returns', async ({
  page,
  sandbox,
}) => {
  const player = await openForm(page, sandbox);
  await askForCode(page, '500');
  await expect(codePage(page).getByRole('spinbutton')).toHaveValue('500.00');
  await expectAccessible(page);
  const code = page.locator('ips-component');
  const reference = await code.getAttribute('transaction-reference');
  // The amount is changed while the code is on view. Typed with a comma, it has to reach the
  // provider's page as 700.10 under the same reference, so no second payment is begun.
  await amountField(page).fill('700,10');
  await expect(codePage(page).getByRole('spinbutton')).toHaveValue('700.10');
  await expect(code).toHaveAttribute('transaction-reference', reference!);

  await codePage(page).getByRole('button', { name: 'Plati' }).click();
  await readAndTap(told(page, 'Uplata je uspela').getByRole('button', { name: 'U redu' }));
  // 1000 and 700.10 make 1700.1. The 500 for which the code was first made have not been paid as
  // well.
  expect(await player.balance()).toBe(1700.1);
  await expect(code).toHaveCount(0);
  await nextButton(page).click();
  // The next code has to be a new payment. With the old reference it would point to one that is
  // already paid.
  await expect(code).not.toHaveAttribute('transaction-reference', reference!);
});

test('a payment that the bank refuses is told, and so is one that ends after a reload', async ({
  page,
  sandbox,
}) => {
  const player = await openForm(page, sandbox);
  // Refuses the next payment only, so the code made after it can still be paid.
  await sandbox.control('deposit/set-next', { method: 'ips', result: 'declined' });
  await askForCode(page, '500');
  await codePage(page).getByRole('button', { name: 'Plati' }).click();
  await readAndTap(
    told(page, 'IPS skeniraj: 500,00 RSD Banka je odbila uplatu.').getByRole('button'),
  );

  await nextButton(page).click();
  // Read before the reload, because afterwards the element with the reference may no longer be on
  // the page. With it, deposit/finish can name the very payment that has to end.
  const uuid = await page.locator('ips-component').getAttribute('transaction-reference');
  await page.reload();
  await sandbox.control('deposit/finish', { uuid, paid: true });
  await expect(told(page, 'Uplata je uspela')).toContainText('500,00');
  // Only the second payment counts: 1000 and 500 make 1500.
  expect(await player.balance()).toBe(1500);
});

test('a code that has ended takes no money any more, also where it is still open', async ({
  page,
  context,
  sandbox,
}) => {
  const player = await openForm(page, sandbox);
  await askForCode(page, '500');
  // The address of the frame is opened in a tab of its own, so the code stays open there when the
  // form has given it up.
  const code = await page.locator('ips-component iframe').getAttribute('src');
  const bank = await context.newPage();
  await bank.goto(code!);

  // Moves the sandbox 16 minutes ahead, 960,000 ms, while the clock of the browser stays as it is.
  await sandbox.control('sandbox/set-clock', { offsetMs: 16 * 60_000 });
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await expect(told(page, 'Uplata nije uspela')).toContainText('nije potvrđena na vreme');
  // The tab opened earlier still has its button. The press has to be answered with a refusal, and
  // the balance stays at 1000.
  await bank.getByRole('button', { name: 'Plati' }).click();
  await expect(bank.getByText('Ništa nije naplaćeno.')).toBeVisible();
  expect(await player.balance()).toBe(1000);
});

test('the operator says why he makes no code', async ({ page, sandbox }) => {
  const player = await openForm(page, sandbox);
  await player.ask('account/limits', { type: 'deposite', period: 'daily', amount: '1100' });
  await askForCode(page, '500');
  await expect(page.getByRole('alertdialog')).toContainText('limit');
  await page.getByRole('button', { name: 'U redu' }).click();
  // After the refusal the form must be usable again, with the 500 still in it, so the player can
  // change the amount and go on.
  await expect(nextButton(page)).toBeEnabled();
  await expect(amountField(page)).toHaveValue('500.00');
});

test('20 equal requests make one deposit', async ({ sandbox }) => {
  const { ask } = await newBettor(sandbox);
  // Built once, outside the callback, so that all 20 requests carry the same key. A key made for
  // each request would ask for 20 deposits.
  const headers = { 'Idempotency-Key': randomUUID() };
  const answers = await Promise.all(
    Array.from({ length: 20 }, () =>
      ask<object>('ips/deposit/create.json?depositAmount=500', {}, headers),
    ),
  );
  expect(new Set(answers.map((answer) => JSON.stringify(answer))).size).toBe(1);
});

test.describe('on a bad line', () => {
  test.use({ expectedErrors: [/Failed to load resource|not loaded/] });

  test('an answer that is lost several times still leads to the code', async ({
    page,
    sandbox,
  }) => {
    await page.clock.install();
    await openForm(page, sandbox);
    let lost = 0;
    await page.route('**/ips/deposit/create.json?*', async (route) => {
      // Four answers are lost, and the fifth request passes untouched.
      if (lost === 4) return route.continue();
      // The operator receives each of these requests, and only the answer is thrown away. The page
      // therefore has to repeat a request that may already have made a code.
      await route.fetch();
      await route.abort();
      lost++;
    });
    await askForCode(page, '500');
    await expect
      .poll(async () => {
        // Each round moves the clock of the page on by 500 ms, so that attempts waiting for a
        // timer come due without real waiting.
        await page.clock.runFor(500);
        return lost;
      })
      .toBe(4);
    // The whole block is repeated until the code is there, with a new "online" event each time.
    // The short timeout within lets a round fail soon enough for the next one to begin.
    await expect(async () => {
      await page.evaluate(() => dispatchEvent(new Event('online')));
      const amount = codePage(page).getByRole('spinbutton');
      await expect(amount).toHaveValue('500.00', { timeout: 1000 });
    }).toPass();
  });

  test('without the provider the player is told, and can try again', async ({ page, sandbox }) => {
    await failUntilTriedAgain(page, '**/scripts/ips.js');
    await openForm(page, sandbox);
    await expect(page.getByText('Ovaj način plaćanja se nije učitao.')).toBeVisible();
    // After another try the button has to work as usual, which the rest shows by getting a code
    // for 500.00.
    await tryAgainFor(nextButton(page));
    await askForCode(page, '500');
    await expect(codePage(page).getByRole('spinbutton')).toHaveValue('500.00');
  });
});
