import { setTimeout } from 'node:timers/promises';
import { expect, isDesktop, test } from '../client.ts';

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

test('the banners wait for the next picture before they move on', async ({ page }) => {
  test.skip(isDesktop(), 'the strip is the same, and shows several pictures from the start');
  const line = Promise.withResolvers<void>();
  let first: string | undefined;
  await page.route('**/icimage_*', async (route) => {
    const address = route.request().url();
    first ??= address;
    if (address !== first) await line.promise;
    await route.continue();
  });
  await page.goto('/sr/ponuda/fudbal/s');
  const strip = page.locator('tq-banner-strip > .scroll-x');
  const place = () => strip.evaluate(({ scrollLeft }) => scrollLeft);
  await expect(strip.getByRole('img').nth(1)).toHaveAttribute('src', /icimage/);
  // Longer than one picture stands.
  await setTimeout(3500);
  expect(await place()).toBe(0);
  line.resolve();
  await expect.poll(place).toBeGreaterThan(0);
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
      ['Prethodna promocija', 6],
      ['Sledeća promocija', 1],
      ['Prikaži promociju 3', 3],
    ] as const) {
      await banners.getByRole('button', { name: control }).click();
      await expect(banners.locator('[aria-current=true]')).toHaveAccessibleName(
        `Prikaži promociju ${shown}`,
      );
    }
  });

  test('the Tab key brings each banner into view', async ({ page }) => {
    await page.goto('/sr/ponuda');
    const banners = page.locator('#bannerHighlighted');
    // The strip can move on as soon as it has its controls.
    await expect(banners.getByRole('button', { name: 'Sledeća promocija' })).toBeVisible();
    await banners.getByRole('button', { name: 'Promocija 1' }).focus();
    for (let number = 2; number <= 6; number++) {
      await page.keyboard.press('Tab');
      // Some time after its last move, the strip may jump to the other copy of its pictures.
      await setTimeout(200);
      const banner = banners.getByRole('button', { name: `Promocija ${number}`, exact: true });
      await expect(banner).toBeFocused();
      await expect(banner).toBeInViewport({ ratio: 0.99 });
    }
  });

  test('jackpots come and go at their places, and the banner in sight stays', async ({
    page,
    sandbox,
  }) => {
    // Their places lie before the first picture, which is there sooner.
    const key = 'OVIX_JACKPOT_BANNER_ORDER';
    await sandbox.control('config/set-parameter', { key, value: 'BONUS:1#EGT:2#FAZI:3' });
    await page.goto('/sr/pocetna');
    const slides = page.locator('tq-landing-page-banner .slide:not([aria-hidden])');
    const opened = slides.filter({ has: page.getByRole('img', { name: /^Promocija/ }) }).first();
    await expect(slides).toHaveCount(7);
    await expect(slides.first().locator('tq-jackpot-banner')).toBeAttached();
    await expect(opened).toBeInViewport({ ratio: 0.99 });

    await sandbox.control('jackpot/switch', { system: 'egt', on: false });
    await expect(slides).toHaveCount(6);
    await expect(opened).toBeInViewport({ ratio: 0.99 });
  });

  test('a banner below the ticket leads to its page', async ({ page }) => {
    await page.goto('/sr/ponuda');
    await page.getByRole('complementary').getByRole('button', { name: 'Promocija 1' }).click();
    await expect(page).toHaveURL('/sr/turnir/101');
  });
});
