import { expect, test } from '../client.ts';

test('stories replace the banners when the operator has some', async ({ page, sandbox }) => {
  const stories = `${sandbox.outsideAddress}/scripts/stories.js`;
  await sandbox.control('config/set-property', { key: 'storifyMeUrl', value: stories });
  await page.goto('/sr/ponuda/top-offer');
  const collection = page.locator('#storify-me-wrapper > storifyme-collection');
  await expect(collection).toHaveAttribute('account', 'sorvanqwel');
  await expect(collection).toHaveAttribute('widget', 'sport');
  await expect(collection).toHaveAttribute('env', 'sandbox');
  await expect(page.locator('#bannerTop')).toHaveCount(0);

  await collection.getByRole('button', { name: 'Derbi' }).click();
  await expect(collection.getByRole('dialog')).toBeVisible();
  await expect(page.locator(`script[src="${stories}"]`)).toHaveCount(1);
});

test.describe('on the desktop', () => {
  test.use({ contextOptions: { reducedMotion: 'reduce' } });
  test.beforeEach(({}, { project }) => {
    test.skip(project.name !== 'desktop', 'the phone swipes, and has no column for banners');
  });

  test('arrows and bullets move through the banners without an end', async ({ page }) => {
    await page.goto('/sr/ponuda');
    const banners = page.locator('#bannerHighlighted');
    for (const [control, shown] of [
      ['Prethodna promocija', 4],
      ['Sledeća promocija', 1],
      ['Prikaži promociju 3', 3],
    ] as const) {
      await banners.getByRole('button', { name: control }).click();
      await expect(banners.locator('[aria-current=true]')).toHaveAccessibleName(
        `Prikaži promociju ${shown}`,
      );
    }
  });

  test('a banner below the ticket leads to its page', async ({ page }) => {
    await page.goto('/sr/ponuda');
    await page.getByRole('complementary').getByRole('button', { name: 'Promocija 1' }).click();
    await expect(page).toHaveURL('/sr/turniri');
  });
});
