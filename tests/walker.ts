import { hash } from 'node:crypto';
import type { Page, Request, Route } from '@playwright/test';
import { expect, isDesktop } from './client.ts';

/** What the walker taps, by the name that the steps give it. */
const targets: Record<string, string> = {
  section: 'tq-nav-scroll-toolbar :is([href*=ponuda], [href*=uzivo], [href*=lobby])',
  'entry of the tree':
    '.side-tree .tree-row--main:not([aria-expanded=true]), .side-tree .badge[aria-pressed]',
  league: 'tq-phone-league-row button:not(.star, [aria-expanded])',
  sport: ':is(tq-sports-slide-filter, tq-live-upcoming-sport-tree) [aria-pressed]',
  'sport of highlights': 'tq-highlight-sports [aria-pressed]',
  removal: 'tq-league-line .remove',
  day: 'tq-results-date button',
  breadcrumb: 'tq-breadcrumb-bar a',
  match: 'a.match-sides, .short-match--main, .live-multiview--close',
  banner: 'tq-banner-strip .slide:not([aria-hidden], [disabled])',
  tab: 'tq-live-offer-navigation a, tq-results-tabs [aria-pressed], tq-fav-toggle button',
  room: 'tq-lobby-navigation .rooms .chip, tq-casino-provider-tag button, tq-casino-lobby-tag button, .show-more',
  star: 'tq-match-top .star, tq-match-top-desk .star, tq-live-star .star, tq-result-row .star',
};

/** Filters without a place in the address. A second page gets them from the first. */
const filters = 'tq-results-tabs [aria-pressed], tq-fav-toggle:not(#live-sport-favorites) button';

const visible = (page: Page, selector: string) => page.locator(selector).filter({ visible: true });

/** Counts the requests of a page that are still without their answer. */
export class RequestCount {
  private readonly requests = new Set<Request>();
  private isLeaving = false;

  constructor(page: Page) {
    page.on('request', (request) => {
      if (/^(script|fetch|xhr)$/.test(request.resourceType())) this.requests.add(request);
      if (request.isNavigationRequest() && request.frame() === page.mainFrame())
        this.isLeaving = true;
    });
    page.on('requestfinished', (request) => this.requests.delete(request));
    page.on('requestfailed', (request) => this.requests.delete(request));
    page.on('framenavigated', (frame) => {
      if (!this.isLeaving || frame !== page.mainFrame()) return;
      // Nobody tells the end of what the former document had asked for.
      this.requests.clear();
      this.isLeaving = false;
    });
  }

  async sinkTo(count: number): Promise<void> {
    const end = expect.poll(() => this.requests.size, { intervals: [20], timeout: 20_000 });
    // Now and then the browser does not tell the end of a request. The comparison is still made.
    await end.toBeLessThanOrEqual(count).catch(() => this.requests.clear());
  }
}

/** Taps at random, always the same way for a seed, and writes down what it does. */
export class Walker {
  readonly steps: string[] = [];
  readonly page: Page;
  private readonly seed: string;
  private readonly requests: RequestCount;
  private draws = 0;
  private held: Route[] | undefined;
  /** The paths that have failed in this step. */
  private failed: Set<string> | undefined;

  constructor(page: Page, seed: string) {
    this.page = page;
    this.seed = seed;
    this.requests = new RequestCount(page);
  }

  async open(address: string): Promise<void> {
    this.steps.push(`open ${address}`);
    await this.page.goto(address);
    await this.page.route(/\/ovix\//, (route) => this.answer(route));
  }

  /** One tap, or two when the answers to the first one come late. */
  async step(): Promise<void> {
    const pace = this.draw({ quick: 3, late: 2, failing: 1 });
    if (pace === 'late') {
      this.held = [];
      await this.tap();
      await this.rest();
      this.steps.push('before the answers have come:');
      await this.tap(8);
      await this.rest();
      await this.release();
    } else if (pace === 'failing') {
      this.failed = new Set();
      this.steps.push('while each request fails once:');
      await this.tap();
      await this.rest();
      this.failed = undefined;
    } else await this.tap();
  }

  /** Waits until the page has asked for all that it wants, and has the answers that it may get. */
  async rest(): Promise<void> {
    await this.requests.sinkTo(this.held?.length ?? 0);
  }

  /** Asks again for what has failed, as the page offers it. */
  async tryAgain(): Promise<void> {
    const button = visible(this.page, 'tq-not-loaded button').first();
    // The button may go together with its page, or because the client has asked again by itself.
    if (await button.isVisible()) await button.click({ timeout: 2000 }).catch(() => undefined);
  }

  /** Sets on another page what is chosen here and has no place in the address. */
  async passFilters(other: Page): Promise<void> {
    const mine = await readFilters(this.page);
    // Of several tabs, the chosen one ends the choice of the others.
    for (const isOn of [true, false])
      for (const [index, isOnThere] of (await readFilters(other)).entries())
        if (mine[index] === isOn && isOnThere !== isOn)
          await visible(other, filters).nth(index).click();
  }

  private async tap(backLots = 2, tries = 3): Promise<void> {
    const dialog = visible(this.page, 'ion-modal');
    if (await dialog.count()) {
      this.steps.push('close the dialog');
      await this.page.keyboard.press('Escape');
      await expect(dialog).toHaveCount(0);
    }
    const lots: Record<string, number> = await this.page.evaluate(
      (backLots) => ({
        Back: navigation.canGoBack ? backLots : 0,
        Forward: navigation.canGoForward ? 1 : 0,
      }),
      backLots,
    );
    const names = new Map<string, string[]>();
    for (const [kind, selector] of Object.entries(targets)) {
      names.set(kind, await visible(this.page, selector).evaluateAll(nameTargets));
      lots[kind] = names.get(kind)!.some(Boolean) ? 1 : 0;
    }
    const kind = this.draw(lots);
    if (kind === 'Back' || kind === 'Forward') return this.travel(kind);

    const found = names.get(kind)!;
    const name = this.draw(Object.fromEntries(found.map((name) => [name, name ? 1 : 0])));
    this.steps.push(`tap the ${kind} "${name}"`);
    // A dialog whose script comes late opens between the choice of the target and the tap on it.
    const late = dialog.first();
    await this.page.addLocatorHandler(late, () => this.page.keyboard.press('Escape'));
    const lost = await visible(this.page, targets[kind])
      .nth(found.indexOf(name))
      .elementHandle({ timeout: 10_000 })
      // Another target that takes this place meanwhile is not the one with this name.
      .then((target) => target.click({ timeout: 10_000 }))
      .catch((error: Error) => error);
    await this.page.removeLocatorHandler(late);
    if (lost) {
      if (tries === 1) throw lost;
      // The page was still changing, and has removed the target or moved it under its header.
      this.steps.push('it is out of reach');
      return this.tap(backLots, tries - 1);
    }
    if (kind === 'day') await this.chooseDay();
  }

  /** Takes one of the newest days in the calendar or, on the phone, on the wheel. */
  private async chooseDay(): Promise<void> {
    const others = '.calendar-day:not([disabled], .calendar-day-active)';
    const days = this.page.locator(isDesktop() ? others : '.day-column ion-picker-column-option');
    await days.nth(this.draw({ last: 1, other: 1 }) === 'last' ? -1 : -2).click();
    if (!isDesktop()) await this.page.getByRole('button', { name: 'Potvrdi' }).click();
    await expect(this.page.locator('ion-datetime')).toHaveCount(0);
  }

  private async travel(way: 'Back' | 'Forward'): Promise<void> {
    this.steps.push(`press ${way}`);
    // The page before may be another document, when a banner has led away from the client.
    const isBack = way === 'Back';
    await this.page[isBack ? 'goBack' : 'goForward']({ waitUntil: 'commit' });
  }

  /**
   * Draws a name by its lots. Each lot has a number of its own, so a match that has begun meanwhile changes
   * the way only if it would have won.
   */
  private draw(lots: Record<string, number>): string {
    this.draws++;
    const all = Object.entries(lots).flatMap(([name, count]) =>
      Array.from({ length: count }, (_, lot) => ({
        name,
        number: hash('md5', [this.seed, this.draws, name.replace(/\d+/g, ''), lot].join()),
      })),
    );
    return all.reduce((first, next) => (next.number < first.number ? next : first)).name;
  }

  private async answer(route: Route): Promise<void> {
    const { pathname } = new URL(route.request().url());
    if (this.held) this.held.push(route);
    else if (this.failed && !this.failed.has(pathname)) {
      this.failed.add(pathname);
      await route.fulfill({ status: 500 });
    } else await route.continue();
  }

  /** The answers arrive in the order of the questions or the other way round. */
  private async release(): Promise<void> {
    const held = this.held ?? [];
    this.held = undefined;
    if (this.draw({ first: 1, last: 1 }) === 'last') held.reverse();
    // The page may have cancelled the request.
    for (const route of held) await route.continue().catch(() => undefined);
  }
}

const readFilters = (page: Page) =>
  visible(page, filters).evaluateAll((all) => all.map((one) => one.ariaPressed === 'true'));

/**
 * Runs in the page. A match and its star have the name of the match. What lies under something else, such as
 * the links that a scrolled page hides under its header, has no name.
 */
function nameTargets(all: Element[]): string[] {
  return all.map((one) => {
    const { x, y, width, height } = one.getBoundingClientRect();
    const onTop = document.elementFromPoint(x + width / 2, y + height / 2);
    if (onTop && !one.contains(onTop)) return '';
    const row = one.closest('.star') && one.closest(':has(.match-sides, tq-result-teams)');
    const match = row
      ? row.querySelector('.match-sides, tq-result-teams')
      : one.closest('.match-sides');
    const teams = [...(match?.querySelectorAll(':scope > span') ?? [])].slice(0, 2);
    const label = one.ariaLabel || one.querySelector('img')?.alt || one.textContent;
    return (teams.map(({ textContent }) => textContent.trim()).join(' - ') || label)
      .replace(/\s+/g, ' ')
      .trim();
  });
}
