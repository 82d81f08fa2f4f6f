/*
 * Runs a list of measurements against a sandbox on localhost and prints one line for each, with
 * its value beside its budget. The addresses, the shared browser and a match link are ready before
 * the list is built, because its entries close over them. An entry holds only a function, so no
 * measurement starts until the loop at the end calls it, one after the other. A value over its
 * budget sets the exit code, but the remaining measurements still run. Browser and sandbox close
 * after the last one.
 */
import { join } from 'node:path';
import { chromium, type Page } from '@playwright/test';
import { Sandbox } from '../../sandbox/sandbox.ts';
import { findBrowser } from '../browser.ts';
import { scriptKilobytes } from '../first-screens.ts';
import {
  desktop,
  median,
  medians,
  onDevice,
  phone,
  repeat,
  slowDownLine,
  slowDownProcessor,
  type Compared,
} from './device.ts';
import { measureFirstRows } from './first-rows.ts';
import {
  findMatchLink,
  measureFirstOdds,
  measureHomeScripts,
  measureLargest,
  sizeOf,
} from './first-screen.ts';
import { measureLiveOddChanges } from './live-odd-changes.ts';
import { measureFirstTiles, measureRedrawnTiles, measureSearch, withManyGames } from './lobby.ts';
import {
  measureLeftovers,
  measureMemory,
  visitGame,
  visitLiveMatch,
  visitOffer,
} from './memory.ts';
import { measureOddChanges } from './odd-changes.ts';
import { measureLongSlip, measureOddTaps } from './odd-taps.ts';

/**
 * The value is held against the budget in the same unit, and lower is better: a value equal to the
 * budget still passes. The remark is only printed and has no part in the verdict.
 */
interface Measurement {
  name: string;
  unit: string;
  budget: number;
  measure(): Promise<{ value: number; remark?: string }>;
}

/**
 * The client folder is resolved from this module's own folder, so it does not depend on the
 * directory where the command is started.
 */
const sandbox = new Sandbox({
  database: ':memory:',
  clientFolder: join(import.meta.dirname, '../../dist'),
});
const address = `http://localhost:${await sandbox.start(0)}`;
const offer = `${address}/sr/ponuda`;
const liveMatches = `${address}/sr/uzivo`;
const lobby = `${address}/sr/lobby-classic`;
const virtualGames = `${address}/sr/lobby-virtual`;
const football = `${offer}/fudbal/s`;
const league = `${football}/engleska/1001/premier-liga/1`;
/**
 * Asks the running sandbox for its matches, so this has to come after the start.
 */
const match = await findMatchLink(address);
const executablePath = findBrowser();
const browser = await chromium.launch({ executablePath });

/**
 * Only the client's time counts against the budget. The time by hand goes into the remark, for
 * comparison.
 */
const besideHand = ({ client, byHand }: Compared) => ({
  value: client,
  remark: `by hand ${byHand.toFixed(1)} ms`,
});

const measurements: Measurement[] = [
  ...Object.entries({ phone, desktop }).map(([name, device]) => ({
    name: `scripts until the home page stands, ${name}`,
    unit: 'KB',
    budget: scriptKilobytes.home,
    measure: () =>
      onDevice(browser, device, async (page) => ({
        value: sizeOf(await measureHomeScripts(page, address)),
      })),
  })),
  ...Object.entries({ offer, football, league, match }).flatMap(([place, link]) =>
    Object.entries({ phone, desktop }).map(([name, device]) => ({
      name: `scripts until the first odds, ${place}, ${name}`,
      unit: 'KB',
      budget: scriptKilobytes.odds,
      // One visit is enough here, as the value is a sum of file sizes and not a time. Four
      // addresses on two devices make eight such entries.
      measure: () =>
        onDevice(browser, device, async (page) => ({
          value: sizeOf(await measureFirstOdds(page, link)),
        })),
    })),
  ),
  {
    name: 'largest element, slow line, empty cache',
    unit: 's',
    budget: 1,
    measure: async () => {
      const times = await repeat(7, () =>
        onDevice(browser, phone, async (page) => {
          // Both brakes must be on before the navigation, or the first files would arrive at full
          // speed.
          await slowDownLine(page);
          await slowDownProcessor(page);
          await page.goto(address);
          // The two quiet seconds only decide when to stop watching. They are not in the result,
          // which is the start time of the last entry reported.
          return measureLargest(page, 2);
        }),
      );
      return { value: median(times) };
    },
  },
  {
    name: 'first rows of 1,000 matches after the reply',
    unit: 'ms',
    budget: 250,
    measure: async () => {
      const run = () => onDevice(browser, desktop, (page) => measureFirstRows(page, offer));
      // Each median is taken separately, so the two figures may come from different visits.
      return besideHand(medians(await repeat(5, run)));
    },
  },
  ...Object.entries({ phone, desktop }).flatMap(([name, device]) =>
    [
      {
        name: `first tiles of 1,000 games after the reply, ${name}`,
        budget: 250,
        measure: (page: Page) => measureFirstTiles(page, address),
      },
      {
        name: `games found after the quiet time, ${name}`,
        budget: 100,
        measure: (page: Page) => measureSearch(page, lobby),
      },
    ].map(({ measure, ...more }) => ({
      ...more,
      unit: 'ms',
      // The games are copied once around all five runs and taken away afterwards, even when a run
      // fails, so that later measurements find the usual lobby.
      measure: async () => {
        const run = () => onDevice(browser, device, measure);
        return { value: median(await withManyGames(address, () => repeat(5, run))) };
      },
    })),
  ),
  {
    name: 'tiles redrawn by running jackpots',
    unit: '',
    budget: 0,
    measure: async () => ({
      value: await onDevice(browser, desktop, (page) => measureRedrawnTiles(page, lobby)),
    }),
  },
  {
    name: 'odd tapped until drawn',
    unit: 'ms',
    budget: 50,
    measure: async () =>
      besideHand(await onDevice(browser, desktop, (page) => measureOddTaps(page, football))),
  },
  {
    name: 'one more pick on a system of 30 matches',
    unit: 'ms',
    budget: 50,
    measure: async () =>
      besideHand(await onDevice(browser, desktop, (page) => measureLongSlip(page, football))),
  },
  ...[
    { name: '100 odds changed', compare: (page: Page) => measureOddChanges(page, football) },
    {
      name: '100 live odds changed',
      compare: (page: Page) => measureLiveOddChanges(page, address),
    },
  ].map(({ name, compare }) => ({
    name: `${name}, beside code by hand`,
    unit: '×',
    budget: 1.2,
    measure: async () => {
      // From one visit to the next, the quotient moves by a twentieth.
      const run = () => onDevice(browser, desktop, compare);
      // Divides the medians rather than taking the median of five quotients. With 6 ms for the
      // client and 5 ms by hand the value is 1.2, which is just within the budget.
      const { client, byHand } = medians(await repeat(5, run));
      const remark = `${client.toFixed(1)} ms, by hand ${byHand.toFixed(1)} ms`;
      return { value: client / byHand, remark };
    },
  })),
  ...Object.entries({
    page: [offer, visitOffer, 100, 3] as const,
    'live match': [liveMatches, visitLiveMatch, 100, 10] as const,
    game: [virtualGames, visitGame, 50, 5] as const,
  }).map(([opened, [start, visit, last, budget]]) => ({
    name: `memory grown from the 10th to the ${last}th ${opened}`,
    unit: '%',
    budget,
    // This browser is separate from the shared one because the flag applies to a whole browser. It
    // is closed when the function ends, also after an error.
    measure: async () => {
      // Machine code that the browser makes of busy functions would be most of the growth, so it makes none.
      await using frugal = await chromium.launch({
        executablePath,
        args: ['--js-flags=--jitless'],
      });
      // Its own caches differ from run to run, so the median of several runs counts. They run at the same
      // time, because this measures no time.
      const run = () =>
        onDevice(frugal, desktop, (page) => measureMemory(page, start, visit, last));
      const runs = await Promise.all(Array.from({ length: 5 }, run));
      return { value: median(runs), remark: runs.map((grown) => grown.toFixed(1)).join(', ') };
    },
  })),
  {
    name: 'scripts, timers and listeners left by 50 games',
    unit: '',
    budget: 0,
    measure: async () => ({
      value: await onDevice(browser, desktop, (page) => measureLeftovers(page, virtualGames)),
    }),
  },
];

/** The word in `npm run bench -- memory`: only measurements with this word in their name run. */
const [wanted = ''] = process.argv.slice(2);

console.log(
  'Times and memory are medians; times on a processor slowed to a quarter of its speed, except beside "×".\n',
);
for (const { name, unit, budget, measure } of measurements) {
  // Without a word the filter is the empty string, which every name includes. The comparison is
  // case-sensitive.
  if (!name.includes(wanted)) continue;
  const { value, remark = '' } = await measure();
  // Compares the unrounded value: 1.204 against 1.2 is too much, although the line shows 1.20. NaN
  // fails as well, since it is not less than or equal to anything.
  const isWithin = value <= budget;
  // Setting the code instead of exiting lets the other measurements and the closing below still
  // happen.
  if (!isWithin) process.exitCode = 1;
  const columns = [
    name.padEnd(48),
    `${value.toFixed(2).padStart(7)} ${unit.padEnd(2)}`,
    `of ${budget} ${unit}`.padEnd(10),
    (isWithin ? 'ok' : 'TOO MUCH').padEnd(8),
    remark,
  ];
  console.log(columns.join('  ').trimEnd());
}

await browser.close();
await sandbox.close();
