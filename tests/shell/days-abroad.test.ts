/*
 * Puts a player into a time zone west or east of the operator and checks that tickets, offer and
 * results go by the player's day, not by the operator's. Events are first placed on both sides of
 * the operator's midnight, then the three pages are opened one after another.
 */
import { newBettor, placeTicket } from '../bettor.ts';
import { expect, test } from '../client.ts';
import { passTime } from '../flow-time.ts';
import { loggedIn } from '../players.ts';

const minute = 60_000;

// At half past midnight, the operator has begun a day that is not over in Sydney, and has not begun in New York.
for (const timezoneId of ['America/New_York', 'Australia/Sydney']) {
  test.describe(`a player in ${timezoneId}`, () => {
    test.use({ timezoneId });

    test('finds under "today" what is today where he lives', async ({ page, sandbox }) => {
      await page.clock.install();
      // Hour 47 of today is 23 o'clock tomorrow, so the clock goes to 23:45. The 45 minutes that
      // pass below then lead to 00:30, just after midnight.
      await passTime(page, new Date().setHours(47, 45, 0, 0) - Date.now());
      await sandbox.control('live/freeze');
      const bettor = await newBettor(sandbox);
      await placeTicket(sandbox, bettor, 100);
      await sandbox.control('live/start-match', { home: 'Vihor', away: 'Olimp' });
      await passTime(page, 45 * minute);
      await sandbox.control('live/start-match', { home: 'Sloga', away: 'Polet' });
      const add = (home: string, minutes: number) =>
        sandbox.control('offer/add-match', { league: 1, home, seconds: minutes * 60 });
      await add('Danas', 60);
      // From 00:30, 20 hours lead to 20:30 of the same day by the operator's clock, but to the
      // next day in both of the player's zones.
      await add('Sutra', 20 * 60);

      await page.goto(await loggedIn(sandbox, bettor.username, '/sr/bank-history/tickets'));
      await expect(
        page.getByRole('button', { name: /^(?!Cashout).*\d\d-\d{4}-\d{4}/ }),
      ).toHaveCount(1);

      await page.goto('/sr/ponuda/fudbal/s/engleska/1001/premier-liga/1');
      const offered = page.locator('tq-match-top, tq-match-top-desk').filter({ visible: true });
      await expect(offered.filter({ hasText: 'Sutra' })).toBeVisible();
      await page.locator('tq-time-offer-filter').getByText('Danas').click();
      await expect(offered.filter({ hasText: 'Sutra' })).toHaveCount(0);
      await expect(offered.filter({ hasText: 'Danas' })).toBeVisible();

      await page.goto('/sr/rezultati');
      const results = page.locator('tq-result-row');
      // Vihor started before the operator's midnight and Sloga after it, yet both belong to the
      // player's today.
      for (const home of ['Vihor', 'Sloga']) {
        const row = results.filter({ hasText: home });
        await expect(row).toBeVisible();
        await row.getByRole('button', { name: 'Omiljeni meč' }).click();
      }
      await page
        .getByRole('button', { name: /Favoriti|Omiljeni/ })
        .first()
        .click();
      await expect(results).toHaveCount(2);
    });
  });
}
