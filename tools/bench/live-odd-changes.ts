import type { Page, WebSocketRoute } from '@playwright/test';
import type { LiveMessage, LiveState } from '../../app/platform/live/live-message.ts';
import { compareWork, type Compared } from './device.ts';
import { watchText } from './drawn.ts';

const matchCount = 100;
const homeWin = 1;
const row = 'tq-live-match-desk';
/** A socket of the measurement's own, which the client does not hear. */
const ownSocket = 'by-hand';

/**
 * A hundred football matches are running, and the price of each home win moves in the same message. For
 * the comparison a few lines of script take the same message from a socket of their own and write the same
 * figures and marks into the same buttons. Tells the milliseconds of both.
 */
export async function measureLiveOddChanges(page: Page, operator: string): Promise<Compared> {
  const control = (verb: string, body: object) =>
    page.request.post(`${operator}/control/live/${verb}`, { data: body });
  const teams = Array.from({ length: matchCount }, (_, place) => ({
    home: `Home ${place}`,
    away: `Away ${place}`,
  }));
  const { codes } = (await (await control('send-headers', { start: teams })).json()) as {
    codes: number[];
  };
  await control('freeze', {});
  const feed = new PlayedFeed(page, codes);
  await feed.join();
  await page.addInitScript(holdMarks);
  await page.goto(`${operator}/sr/uzivo/fudbal/S`);
  const matches = page.locator(row).filter({ hasText: /Home \d/ });
  await matches.first().waitFor();
  while ((await matches.count()) < matchCount) {
    await page.locator(row).last().scrollIntoViewIfNeeded();
    await page.waitForTimeout(100);
  }
  await matches.first().scrollIntoViewIfNeeded();
  await page.evaluate(writeOddsByHand, { row, ownSocket });
  await feed.takeOver();

  const times = await compareWork(page, (writer) => feed.prepare(writer));
  await control('run', {});
  await control('send-headers', { end: codes });
  return times;
}

interface Held {
  /** Ends the marks of all odds, and waits until the buttons have their usual colour again. */
  endMarks(): Promise<void>;
}

/**
 * Marks end after three seconds, which would be in the time of another round. So they wait until the
 * measurement ends them. Runs in the page.
 */
function holdMarks(): void {
  const start = window.setTimeout.bind(window);
  let held: (() => void)[] = [];
  const endMarks = async () => {
    const ends = held;
    held = [];
    for (const end of ends) end();
    await new Promise((resolve) => requestAnimationFrame(() => start(resolve)));
    const fading = document.getAnimations().filter((motion) => motion instanceof CSSTransition);
    await Promise.allSettled(fading.map(({ finished }) => finished));
  };
  Object.assign(window, {
    endMarks,
    setTimeout: (task: () => void, ms = 0, ...values: unknown[]) =>
      ms === 3000 ? held.push(task) : start(task, ms, ...values),
  });
}

/** The comparison, as somebody writes it who knows this one page. Runs in the page. */
function writeOddsByHand({ row, ownSocket }: { row: string; ownSocket: string }): void {
  const buttons = new Map(
    [...document.querySelectorAll(row)].map((element) => {
      const code = element.querySelector('a.match-sides')!.getAttribute('href')!.split('/').at(-1);
      const button = element.querySelector('.live-odd')!;
      const figure = button.querySelector('.odd-btn--odd')!.firstChild!;
      return [Number(code), { button, figure, mark: button.querySelector('.odd-change')! }];
    }),
  );
  const socket = new WebSocket(`ws://${location.host}/${ownSocket}`);
  socket.addEventListener('message', ({ data }) => {
    const { matches = [] } = JSON.parse(String(data)) as LiveMessage;
    const marked: [Element, string][] = [];
    for (const { matchCode, changedOdds } of matches) {
      const { button, figure, mark } = buttons.get(matchCode)!;
      const odd = changedOdds![1]['NULL'];
      const direction = odd > Number(figure.nodeValue) ? 'up' : 'down';
      figure.nodeValue = odd.toFixed(2);
      for (const element of [button, mark]) {
        element.classList.replace('off', direction);
        marked.push([element, direction]);
      }
    }
    setTimeout(() => {
      for (const [element, direction] of marked) element.classList.replace(direction, 'off');
    }, 3000);
  });
}

/** Stands between the page and the sandbox, and moves prices when the measurement wants it. */
class PlayedFeed {
  private readonly page: Page;
  private readonly codes: number[];
  private client?: WebSocketRoute;
  private byHand?: WebSocketRoute;
  private isMine = false;
  private number = 0;
  private version = 0;
  private moves = 0;

  constructor(page: Page, codes: number[]) {
    this.page = page;
    this.codes = codes;
  }

  async join(): Promise<void> {
    await this.page.routeWebSocket(/./, (socket) => {
      if (socket.url().endsWith(ownSocket)) return void (this.byHand = socket);
      this.client = socket;
      this.number = 0;
      socket.connectToServer().onMessage((text) => {
        const message = JSON.parse(String(text)) as { kind: string; number?: number };
        // Nothing else shall happen on the page while it is measured.
        if (this.isMine && message.kind !== 'pong') return;
        this.number = message.number ?? this.number;
        socket.send(text);
      });
    });
  }

  async takeOver(): Promise<void> {
    this.isMine = true;
    const { origin } = new URL(this.page.url());
    const state = await this.page.request.get(`${origin}/ovix/live/state.json`);
    this.version = ((await state.json()) as LiveState).version;
  }

  async prepare(writer: keyof Compared): Promise<() => Promise<void>> {
    // Two steps up and two down: neither writer finds the figure that it wrote before.
    const odd = [1.6, 1.7, 1.6, 1.5][this.moves++ % 4];
    const matches = this.codes.map((matchCode) => ({
      matchCode,
      changedOdds: { [homeWin]: { NULL: odd } },
    }));
    const isClient = writer === 'client';
    const numbers = isClient ? { number: ++this.number, version: ++this.version } : {};
    const message = JSON.stringify({ kind: 'live', ...numbers, matches });
    // Depending on the hour, other matches stand first in the list.
    const own = `${row}:has(a[href$="/${this.codes[0]}"])`;
    await this.page.evaluate(() => (window as unknown as Held).endMarks());
    const drawn = await watchText(this.page, `${own} .odd-btn--odd`);
    return () => {
      (isClient ? this.client : this.byHand)!.send(message);
      return drawn();
    };
  }
}
