import type { Page, WebSocketRoute } from '@playwright/test';
import type { BetPages, OfferDefinitions } from '../../app/platform/offer/definitions.ts';
import type { BetMap, PrematchMatch } from '../../app/platform/offer/offer-records.ts';
import { findMainLine } from '../../app/platform/offer/special-value.ts';
import { compareWork, type Compared } from './device.ts';
import { watchText } from './drawn.ts';

/** With eight odds in each row this makes about a hundred, as many as a desktop window shows. */
const changedRows = 13;
const row = 'tq-match-top-desk:not(:has(.locked))';
const offer = '/ovix/offer';

/**
 * Changes odds on a page of football matches in the way they change all day: a notice arrives, the client
 * asks for the matches and draws the new odds. For the comparison, a few lines of script take the same
 * reply before the client gets it, and write the same odds into the same buttons. Returns the
 * milliseconds of both.
 */
export async function measureOddChanges(page: Page, address: string): Promise<Compared> {
  const operator = new PlayedOperator(page);
  await operator.join();
  await page.goto(address);
  await page.locator(row).nth(changedRows).waitFor();
  await page.waitForTimeout(1000);
  await page.evaluate(writeOddsByHand, { row, places: await operator.takeShownMatches() });

  return compareWork(page, async (writer) => {
    operator.moveOdds();
    await page.evaluate((name) => (document.body.dataset['writer'] = name), writer);
    return () => operator.tell();
  });
}

/** Tip type and special value of an odd. */
type Place = [tipType: number, line: string];

interface Comparison {
  row: string;
  /** The odds that the buttons show, row by row. */
  places: Place[][];
}

/**
 * For the comparison: the shortest script that can change the odds of this one page. Runs in the page.
 */
function writeOddsByHand({ row, places }: Comparison): void {
  const buttons = [...document.querySelectorAll(row)].map((element) =>
    [...element.querySelectorAll('button .odd-btn--odd')].map((odd) => odd.firstChild!),
  );
  const ask = window.fetch;
  window.fetch = async (request, options) => {
    const reply = await ask(request, options);
    const isMine = document.body.dataset['writer'] === 'byHand';
    if (!isMine || !reply.url.includes('changed-matches')) return reply;
    const matches = (await reply.json()) as PrematchMatch[];
    for (const [index, { betMap }] of matches.entries()) {
      for (const [place, [tipType, line]] of places[index].entries()) {
        buttons[index][place].nodeValue = betMap![tipType][line].ov.toFixed(2);
      }
    }
    // The client ignores matches with an old version. It would take missing ones for withdrawn.
    return Response.json(matches.map(({ id, matchCode }) => ({ id, matchCode, tmstmp: 0 })));
  };
}

/** Stands between the page and the sandbox, and changes odds when the measurement asks for it. */
class PlayedOperator {
  private readonly page: Page;
  private socket: WebSocketRoute | undefined;
  private messages = 0;
  private matches: PrematchMatch[] = [];
  private moves = 0;

  constructor(page: Page) {
    this.page = page;
  }

  async join(): Promise<void> {
    await this.page.routeWebSocket(/./, (socket) => {
      this.socket = socket;
      this.messages = 0;
      socket.connectToServer().onMessage((text) => {
        const message = JSON.parse(String(text)) as { kind: string };
        // Only the measurement may change the page, so the sandbox's own changes are dropped.
        if (message.kind !== 'offer' && message.kind !== 'live') this.send(message);
      });
    });
  }

  /**
   * From now on, answers requests for changed matches itself: with the first rows and
   * the odds that they show.
   */
  async takeShownMatches(): Promise<Place[][]> {
    const { groups } = await this.ask<OfferDefinitions>('definitions');
    const { pmTop } = await this.ask<Required<BetPages>>('pages');
    const shown = pmTop['S']['DEFAULT']
      .toSorted((one, other) => one.columnPosition - other.columnPosition)
      .slice(0, 3)
      .map(({ betPickGroupId }) => groups.find(({ id }) => id === betPickGroupId)!.tipTypes);
    const links = await this.page
      .locator(`${row} .match-sides`)
      .evaluateAll((sides) => sides.map((side) => side.getAttribute('href')!));
    const ids = links.slice(0, changedRows).map((link) => link.split('/').at(-1));
    this.matches = await Promise.all(ids.map((id) => this.ask<PrematchMatch>(`match?id=${id}`)));
    for (const match of this.matches) {
      const odds = shown.flat().map((tipType) => [tipType, match.betMap![tipType]]);
      match.betMap = Object.fromEntries(odds) as BetMap;
    }
    await this.page.route(`**${offer}/changed-matches?*`, (route) =>
      route.fulfill({ json: this.matches }),
    );
    return this.matches.map(({ betMap }) =>
      shown.flatMap((tipTypes) => {
        const line = findMainLine(tipTypes, betMap!, ({ ov }) => ov)!;
        return tipTypes.map((tipType): Place => [tipType, line]);
      }),
    );
  }

  /**
   * Changes all odds by the same step, so that every group keeps its main line. There are two
   * steps up and then two down. The client draws every second step, so its odds always differ
   * from those it drew last.
   */
  moveOdds(): void {
    const step = this.moves++ % 4 < 2 ? 0.01 : -0.01;
    for (const match of this.matches) {
      match.tmstmp += 1;
      for (const odd of Object.values(match.betMap!).flatMap((lines) => Object.values(lines))) {
        odd.ov = Number((odd.ov + step).toFixed(2));
      }
    }
  }

  /** Tells the page of the change, and ends when the page has drawn it. */
  async tell(): Promise<void> {
    const drawn = await watchText(this.page, `${row} button .odd-btn--odd`);
    const changes = this.matches.map(({ id, tmstmp }) => [id, tmstmp]);
    this.send({ kind: 'offer', changes });
    await drawn();
  }

  private async ask<T>(name: string): Promise<T> {
    const { origin } = new URL(this.page.url());
    return (await (await this.page.request.get(`${origin}${offer}/${name}`)).json()) as T;
  }

  private send(message: { kind: string; changes?: number[][] }): void {
    const numbered = message.kind === 'pong' ? message : { ...message, number: ++this.messages };
    this.socket?.send(JSON.stringify(numbered));
  }
}
