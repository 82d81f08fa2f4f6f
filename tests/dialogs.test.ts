import { expectAccessible } from './accessibility.ts';
import { expect, test } from './client.ts';

test('a message of the operator stands in a dialog for everybody, with a way out by keyboard', async ({
  page,
}) => {
  // Without motion the dialog stands in its final colours at once.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.goto('/sr/pocetna?id=nobody&em=nobody');
  const dialog = page.getByRole('dialog', { name: 'Aktivacija naloga' });
  await expect(dialog).toBeVisible();
  await expect(page.getByRole('link', { name: '0800 123 456' })).toBeVisible();

  await expectAccessible(page);

  await page.keyboard.press('Escape');
  await expect(dialog).toHaveCount(0);
});
