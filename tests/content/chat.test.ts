import type { Page } from '@playwright/test';
import { changePage, expect, openInside, readFirst, test } from '../client.ts';
import { loggedIn } from '../players.ts';

const chat = (page: Page) => page.locator('#webchat-root .root-component-root');
const field = (page: Page) => page.getByRole('textbox', { name: 'Message' });

/** Where the player finds the button, and what he taps before he sees it. */
const places = [
  { name: 'menu', path: '/sr/ponuda', opener: 'Meni' },
  { name: 'profile', path: '/sr/ponuda', opener: /^Profil/ },
  { name: 'help page', path: '/sr/info/pomoc' },
];

test('a player writes to the support from menu, profile and help page', async ({
  page,
  sandbox,
}) => {
  const address = await loggedIn(sandbox, 'demo', '/sr/ponuda');
  await page.goto(address);
  for (const { name, path, opener } of places) {
    await test.step(name, async () => {
      await page.goto(path);
      if (opener) await page.getByRole('banner').getByRole('button', { name: opener }).click();
      await page.locator('#skychat:visible').click();
      // Until they have closed, menu and profile keep the focus.
      if (opener) await expect(page.locator('#skychat:visible')).toHaveCount(0);
      await field(page).fill('Zdravo');
      await field(page).press('Enter');
      await expect(chat(page)).toContainText('You: Zdravo');
      await expect(field(page)).toBeInViewport({ ratio: 1 });
      await chat(page).getByRole('button', { name: 'Close' }).click();
      await expect(chat(page)).toHaveCount(0);

      await readFirst(page);
      if (opener) await page.getByRole('banner').getByRole('button', { name: opener }).click();
      await page.locator('#skychat:visible').click();
      await expect(field(page), 'after it was closed by itself').toBeInViewport({ ratio: 1 });
    });
  }
});

test("the phone's keyboard leaves the field in view", async ({ page }, { project }) => {
  test.skip(project.name !== 'phone', 'only there the keyboard is on the screen');
  // There is no keyboard here, so this plays the part of the page that a keyboard leaves visible.
  await page.addInitScript(() => {
    const visible = Object.assign(new EventTarget(), { height: 844, offsetTop: 0 });
    Object.defineProperty(globalThis, 'visualViewport', { value: visible });
  });
  await page.goto('/sr/info/pomoc');
  await page.locator('#skychat:visible').click();
  await field(page).click();
  await page.evaluate(() => {
    Object.assign(visualViewport!, { height: 500, offsetTop: 120 });
    visualViewport!.dispatchEvent(new Event('resize'));
  });

  const bottom = async () => {
    const box = await field(page).boundingBox();
    return box!.y + box!.height;
  };
  await expect.poll(bottom).toBeLessThan(620);
});

test('going back on a phone closes the chat, which covers the whole screen', async ({ page }, {
  project,
}) => {
  test.skip(project.name !== 'phone', 'on the desktop the chat stands beside the page');
  await page.goto('/sr/ponuda');
  await changePage(page, '/sr/info/pomoc', () => openInside(page, '/sr/info/pomoc'));
  await page.locator('#skychat:visible').click();
  await expect(chat(page)).toBeVisible();
  await page.goBack();
  await expect(chat(page)).toHaveCount(0);
  await expect(page).toHaveURL('/sr/info/pomoc');

  // Who closes it with its own button has no step more to go back.
  await page.locator('#skychat:visible').click();
  await chat(page).getByRole('button', { name: 'Close' }).click();
  await expect(chat(page)).toHaveCount(0);
  await page.goBack();
  await expect(page).toHaveURL('/sr/ponuda');
});

test('the chat leaves room to log out, and the next player does not find it', async ({
  page,
  sandbox,
}, { project }) => {
  test.skip(project.name !== 'desktop', 'on the phone the chat covers the profile');
  await page.goto(await loggedIn(sandbox, 'demo', '/sr/info/pomoc'));
  await page.locator('#skychat:visible').click();
  await field(page).fill('Moj račun');
  await field(page).press('Enter');

  await page
    .getByRole('banner')
    .getByRole('button', { name: /^Profil/ })
    .click();
  await page.getByRole('button', { name: 'Odjava' }).click();

  await expect(chat(page)).toHaveCount(0);
});
