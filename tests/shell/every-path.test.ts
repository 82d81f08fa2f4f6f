import type { Page } from '@playwright/test';
import { getRouteTranslations } from '../../app/platform/base/page/route-words.ts';
import { expect, isDesktop, openInside, test, type Sandbox } from '../client.ts';
import { loggedIn } from '../players.ts';
import {
  accountExamples,
  betExamples,
  otherExamples,
  terminalExamples,
  type PathExample,
} from '../path-examples.ts';

/** Puts the codes of two matches into the addresses. */
async function withMatches(sandbox: Sandbox, examples: PathExample[]): Promise<PathExample[]> {
  const teams = { home: 'Vihor', away: 'Olimp' };
  const { match } = await sandbox.control('offer/add-match', {
    league: 1,
    seconds: 9999,
    ...teams,
  });
  const { code } = await sandbox.control('live/start-match', teams);
  return examples.map(({ address, ...rest }) => ({
    ...rest,
    address: address.replace('MATCH', String(match)).replace('LIVE', String(code)),
  }));
}

function inLanguage(address: string, language: string): string {
  if (address.startsWith('/')) return address;
  const words = getRouteTranslations(language);
  return `/${[language, ...address.split('/').map((word) => words[word] ?? word)].join('/')}`;
}

const visible = (page: Page, selector: string) =>
  page.locator(selector).filter({ visible: true }).first();

async function expectFinished(page: Page, content: string): Promise<void> {
  await expect(visible(page, content)).toBeVisible();
  await expect(visible(page, '.skeleton, .spin, tq-not-loaded')).toBeHidden();
}

/** What the pages of an area share, such as banners and filters, may stand before the heading of a page. */
const shared = [
  'tq-page-header',
  'tq-breadcrumb-bar',
  'tq-home-banner',
  'tq-storifyme',
  'tq-lobby-banner',
  'tq-sports-slide-filter',
  '.phone-filter',
  'tq-lobby-search',
  'tq-lobby-navigation',
].join();

/** The focus goes to the heading, so what stands before it is passed over with a keyboard. */
async function expectHeadingFirst(page: Page): Promise<void> {
  const findPassedOver = () =>
    page.evaluate((shared) => {
      const find = (selector: string) =>
        [...document.querySelectorAll(selector)].filter((one) => one.checkVisibility());
      // On the phone, the title of a page to read is no main heading.
      const heading = find('h1')[0] ?? find('tq-page-header h2')[0];
      if (!heading?.textContent.trim()) return ['no heading'];
      return find('[role=main] :is(a, button, input, iframe)')
        .filter((one) => one.compareDocumentPosition(heading) & Node.DOCUMENT_POSITION_FOLLOWING)
        .filter((one) => !one.contains(heading) && !one.closest(shared))
        .map((one) => one.outerHTML);
    }, shared);
  await expect.poll(findPassedOver, 'passed over on the way to the heading').toEqual([]);
}

/** The next address may lead to the same dialog, which must then open anew. */
async function closeDialog(page: Page): Promise<void> {
  const dialog = visible(page, 'tq-login, tq-registration');
  if (!(await dialog.isVisible())) return;
  await page.keyboard.press('Escape');
  await expect(dialog).toBeHidden();
}

for (const [group, examples] of Object.entries({
  'the bets': betExamples,
  'games and help': otherExamples,
  'the account': accountExamples,
})) {
  for (const who of ['visitor', 'player'] as const) {
    test(`the addresses of ${group} lead a ${who} to finished pages`, async ({ page, sandbox }) => {
      // Visitors and players each see one language on the phone and the other one on the desktop.
      const language = isDesktop() === (who === 'player') ? 'sr' : 'en';
      const home = inLanguage(who === 'player' ? 'offer' : 'home', language);
      await page.addInitScript((code) => localStorage.setItem('lang', code), language);
      await page.goto(who === 'player' ? await loggedIn(sandbox, 'demo') : '/');
      await expect(page).toHaveURL(home);

      for (const example of await withMatches(sandbox, examples)) {
        await test.step(example.address, async () => {
          await openInside(page, inLanguage(example.address, language));
          const leads = example[who] ?? (isDesktop() ? example.desktop : undefined);
          if (leads === 'home') await expect(page).toHaveURL(home);
          else await expectFinished(page, leads === 'login' ? 'tq-login' : example.shows);
          if (!leads) await expectHeadingFirst(page);
          await closeDialog(page);
        });
      }
    });
  }
}

test('the addresses of a terminal lead to finished pages', async ({ page, sandbox }) => {
  test.skip(!isDesktop(), 'a terminal is no phone');
  await page.goto('/sr/kiosk');
  for (const { address, shows } of await withMatches(sandbox, terminalExamples)) {
    await test.step(address, async () => {
      await openInside(page, inLanguage(address, 'sr'));
      await expectFinished(page, shows);
      await expect(visible(page, 'tq-nav-top, tq-footer, #skychat')).toBeHidden();
    });
  }
});
