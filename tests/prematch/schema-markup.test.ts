/*
 * Checks the JSON-LD of the home page and of the tournaments reached from it by a link. One reader
 * serves both and accepts a single script, so the second page has to replace the description of
 * the first, not add another.
 */
import { brandName } from '../../brand.ts';
import { expect, test } from '../client.ts';

test('search engines find a description of each page', async ({ page }) => {
  const description = async () => {
    const [text, ...others] = await page
      .locator('script[type="application/ld+json"]')
      .allTextContents();
    expect(others).toEqual([]);
    // Before a script is there, an empty object is returned, which fails the match and lets the
    // polling go on.
    return JSON.parse(text ?? '{}') as unknown;
  };
  await page.goto('/sr/pocetna');
  const home = new URL('/sr/pocetna', page.url()).href;
  await expect.poll(description).toMatchObject({
    '@type': 'WebPage',
    url: home,
    inLanguage: 'sr',
    breadcrumb: { itemListElement: [{ position: 1, item: home }] },
    publisher: { name: brandName, url: new URL(home).origin },
  });

  await page.getByRole('link', { name: 'Turniri' }).first().click();
  await expect.poll(description).toMatchObject({
    name: `Kazino turniri | ${brandName}`,
    breadcrumb: {
      itemListElement: [
        { position: 1, name: 'Početna', item: home },
        { position: 2, name: `Kazino turniri | ${brandName}` },
      ],
    },
  });
});
