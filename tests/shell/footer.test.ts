import type { Page } from '@playwright/test';
import { socialNetworks } from '../../app/shared/footer/footer-marks.ts';
import { expectAccessible } from '../accessibility.ts';
import { expect, pressEnter, test } from '../client.ts';

const footer = (page: Page) => page.getByRole('contentinfo');

async function openFooter(page: Page, path = '/sr/ponuda'): Promise<void> {
  await page.goto(path);
  await footer(page).scrollIntoViewIfNeeded();
}

test.beforeEach(({}, info) => {
  test.skip(info.project.name !== 'desktop', 'phones have no footer');
});

test('the footer leads to help and shops, each from its top', async ({ page }) => {
  await openFooter(page);
  for (const [name, path] of [
    ['Pomoć', '/sr/info/pomoc'],
    ['Kontakt', '/sr/info/kontakt'],
    ['Opis igara', '/sr/opis-igara'],
    ['Uplatna mesta', '/sr/uplatna-mesta'],
  ]) {
    await footer(page).getByRole('link', { name }).click();
    await expect(page).toHaveURL(path);
    await expect(page.getByRole('heading', { level: 1 })).toBeInViewport();
  }
});

for (const path of ['/sr/rezultati', '/sr/turniri']) {
  test(`Back to ${path} leads a keyboard to the link in the footer that it had followed`, async ({
    page,
  }) => {
    await openFooter(page, path);
    const link = footer(page).getByRole('link', { name: 'Kontakt' });
    await link.press('Enter');
    await expect(page.getByRole('heading', { level: 1, name: 'Kontakt' })).toBeFocused();

    await page.goBack();

    await expect(link).toBeFocused();
    await expect(link).toBeInViewport();

    await pressEnter(page);
    await expect(page.getByRole('heading', { level: 1, name: 'Kontakt' })).toBeFocused();
    await page.reload();
    await expect(page.getByRole('heading', { level: 1, name: 'Kontakt' })).toBeVisible();
    await page.goBack();

    await expect(link, 'even after a reload').toBeFocused();
  });
}

test('the footer shows how to pay and where to follow', async ({ page, sandbox }) => {
  const marks = () =>
    footer(page)
      .locator('img')
      .evaluateAll((images) => images.map((image) => (image as HTMLImageElement).alt));
  const set = (key: string, value: string) =>
    sandbox.control('config/set-ic-param', { key, value });
  await set('payingMethodToken', 'mastercard');
  await set('enableIPSpayment', 'true');
  await set('externalLink.twitter', '');
  await set('allSecure.paymentJsScript', '');
  await openFooter(page);
  await expect.poll(marks).toEqual(['Mastercard', 'Maestro', 'IPS', '18+']);
  await expect(footer(page).getByRole('link', { name: 'TikTok' })).toBeVisible();
  await expect(footer(page).getByRole('link', { name: 'Twitter' })).toHaveCount(0);

  await sandbox.control('config/set-parameter', { key: 'OVIX_ENABLE_PAYTEN', value: true });
  await openFooter(page);
  await expect.poll(marks).toContain('Verified by Visa');
});

test('the footer has no heading without anything below it', async ({ page, sandbox }) => {
  const headings = ['Podrška', 'Društvene mreže', 'Načini plaćanja'];
  const heading = (name: string) => footer(page).getByRole('heading', { name });
  await openFooter(page);
  for (const name of headings) await expect(heading(name)).toBeVisible();

  for (const network of socialNetworks) {
    await sandbox.control('config/set-ic-param', { key: network.setting, value: '' });
  }
  await sandbox.control('config/set-ic-param', { key: 'payingMethodToken', value: '' });
  await sandbox.control('config/set-property', { key: 'supportPhones', value: [] });
  await sandbox.control('config/set-property', { key: 'supportEmail', value: '' });
  await openFooter(page);
  await expect(heading('Sigurnost')).toBeVisible();
  for (const name of headings) await expect(heading(name)).toHaveCount(0);
});

test('the menu has the language chosen in the footer, even before the answer about cookies', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('config/set-ic-param', { key: 'showCookiesConsent', value: 'true' });
  await openFooter(page);
  await expect(page.getByRole('button', { name: 'Slažem se' })).toBeVisible();
  await footer(page).getByRole('switch', { name: 'Srpski / English' }).click();
  await expect(page).toHaveURL('/en/home');

  await page.getByRole('button', { name: 'Menu' }).click();
  await expect(page.getByRole('switch', { name: 'Srpski / English' })).toBeChecked();
  await expect(page.getByRole('link', { name: 'Betting shops' })).toBeVisible();
});

for (const { path, scrolls } of [
  { path: '/sr/pocetna', scrolls: 'the whole frame' },
  { path: '/sr/info/pomoc', scrolls: 'the part below the header' },
]) {
  test(`the wheel brings the end of ${path} clear of the card about cookies: ${scrolls} scrolls`, async ({
    page,
    sandbox,
  }) => {
    await sandbox.control('config/set-ic-param', { key: 'showCookiesConsent', value: 'true' });
    await openFooter(page, path);
    const card = page.locator('tq-cookies-consent-modal');
    await expect(card).toBeVisible();

    await page.mouse.move(200, 450);
    const end = footer(page).getByRole('switch', { name: 'Srpski / English' });
    const distance = async () => {
      await page.mouse.wheel(0, 2000);
      const [last, covered] = await Promise.all([end.boundingBox(), card.boundingBox()]);
      return covered!.y - (last!.y + last!.height);
    };
    await expect.poll(distance).toBeGreaterThan(0);
  });
}

test('the footer is accessible', async ({ page }) => {
  await openFooter(page, '/sr/info/pomoc');
  await expect(footer(page).getByRole('link', { name: 'Karijera' })).toBeVisible();

  await expectAccessible(page);
});
