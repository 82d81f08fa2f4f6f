import { expect, test } from '../client.ts';
import { loggedIn } from '../players.ts';

test('the link of the activation mail logs the new player in, once', async ({ page, sandbox }) => {
  const mail = await sandbox.control('mailbox/latest', {
    address: 'inactive@sorvanqwel.example',
  });
  const link = String(mail['link']);
  // Players who were made like this all have the same personal number.
  await sandbox.control('player/create');

  await page.goto(link);
  await expect(page.locator('#header-balance')).toBeVisible();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await page.goto('/sr/user-finish-registration');
  await page.locator('tq-finish-registration').getByRole('button', { name: 'Završite' }).click();
  await expect(page.locator('tq-home-page-selection')).toBeVisible();

  await page.goto(link);
  await expect(page.getByRole('dialog', { name: 'Aktivacija naloga' })).toBeVisible();
  await expect(page.getByText('Link je iskorišćen')).toBeVisible();
});

test.describe('without an answer', () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  test('a failed activation is reported, and the visitor can go on', async ({ page, sandbox }) => {
    await sandbox.control('http/fail', { path: '/ovix/account/activation', times: 5 });

    await page.goto('/sr/pocetna?id=1&em=2');
    await page.getByRole('button', { name: 'U redu' }).click();
    await expect(page).toHaveURL('/sr/ponuda');
  });
});

test('visitors are asked to log in before a page of the account', async ({ page }) => {
  await page.goto('/sr/bank-payin');
  await expect(page).toHaveURL('/sr/prijava');
});

test('the home page replaces a first page that is refused', async ({ page, sandbox }) => {
  await sandbox.control('config/set-ic-param', { key: 'self_exclude_enable', value: 'false' });
  // The address also says the language, which the player has not chosen.
  await page.goto(await loggedIn(sandbox, 'demo', '/en/self-exclude'));

  await expect(page).toHaveURL('/en/offer');
  await expect(page.getByRole('heading').first()).toBeVisible();
});

test('the page can be used while the question about cookies waits for its answer', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('config/set-ic-param', { key: 'showCookiesConsent', value: 'true' });
  await page.goto('/sr/ponuda');
  const answer = page.getByRole('button', { name: 'Slažem se' });
  await expect(answer).toBeVisible();
  await page.keyboard.press('Tab');
  await expect(page.locator('#cookies-modal :focus'), 'a keyboard comes to it first').toHaveCount(
    1,
  );

  await page.locator('#navSignInBtn').click();
  const login = page.getByRole('dialog', { name: 'Prijava' });
  await expect(login).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(login).toHaveCount(0);

  await answer.press('Tab');
  await expect(page.locator('#cookies-modal :focus')).toHaveCount(0);
  await answer.click();
  await expect(answer).toHaveCount(0);
});

test('nothing tracks a visitor before he allows it, and reading the policy is no answer', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('config/set-ic-param', { key: 'showCookiesConsent', value: 'true' });
  const script = (name: string) => page.locator(`script[src*="${name}"]`);
  const card = page.locator('tq-cookies-consent-modal');
  await page.goto('/sr/ponuda');
  await card.getByRole('button', { name: 'Saznajte više' }).click();
  const statistics = page.getByRole('checkbox', { name: /Statistika/ });
  await expect(statistics).not.toBeChecked();
  await expect(card).toBeVisible();
  // This script is loaded after the tag manager.
  await expect(script('allsecure.js')).toBeAttached();
  await expect(script('tag-manager')).toHaveCount(0);

  await statistics.check();
  await expect(card).toHaveCount(0);
  await expect(script('tag-manager')).toBeAttached();
  await expect(page.getByRole('checkbox', { name: /Marketing/ })).not.toBeChecked();
});

test('the question about cookies does not disturb a visitor who is typing', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('config/set-ic-param', { key: 'showCookiesConsent', value: 'true' });
  const isTyping = Promise.withResolvers<void>();
  await page.route('**/chunk-*.js', async (route) => {
    const response = await route.fetch();
    if ((await response.text()).includes('tq-cookies-consent-modal')) await isTyping.promise;
    await route.fulfill({ response });
  });
  await page.goto('/sr/ponuda');
  await page.getByRole('button', { name: 'Pretraži' }).click();
  const box = page.getByRole('searchbox');
  await box.press('a');

  isTyping.resolve();
  await expect(page.getByRole('button', { name: 'Slažem se' })).toBeVisible();
  await page.keyboard.type('rsenal');
  await expect(box).toHaveValue('arsenal');
});

test('cookies are asked for once', async ({ page, sandbox }) => {
  await sandbox.control('config/set-ic-param', { key: 'showCookiesConsent', value: 'true' });
  const card = page.getByRole('dialog');

  await page.goto('/');
  await page.getByRole('button', { name: 'Slažem se' }).click();
  await expect(card).toHaveCount(0);
  await page.reload();
  await expect(
    page.getByRole('heading', { name: 'Sportsko klađenje i onlajn kazino' }),
  ).toBeVisible();
  await expect(card).toHaveCount(0);
});
