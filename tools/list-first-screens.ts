import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { chromium } from '@playwright/test';
import { Sandbox } from '../sandbox/sandbox.ts';
import { desktop, onDevice, phone } from './bench/device.ts';
import {
  findLiveMatchLink,
  findMatchLink,
  measureFirstOdds,
  measureScriptsUntil,
  type Script,
} from './bench/first-screen.ts';
import { findBrowser } from './browser.ts';
import { oddsScreens, startScreens } from './first-screens.ts';

const list = join(import.meta.dirname, 'first-screens.json');
const clientFolder = join(import.meta.dirname, '../dist');
const devices = { phone, desktop };

const sandbox = new Sandbox({ database: ':memory:', clientFolder });
const address = `http://localhost:${await sandbox.start(0)}`;
const browser = await chromium.launch({ executablePath: findBrowser() });
const sport = `${address}/sr/ponuda/fudbal/s`;
const examples: Record<string, string> = {
  offer: `${address}/sr/ponuda`,
  highlights: `${address}/sr/ponuda/top-offer`,
  sport,
  league: `${sport}/engleska/1001/premier-liga/1`,
  'sport or league': sport,
  match: await findMatchLink(address),
  live: `${address}/sr/uzivo`,
  'live match': await findLiveMatchLink(address),
};

/** This build does not bundle the client's modules and names their files after them. */
const modulesIn = (scripts: Script[]): string[] =>
  scripts
    .filter(({ name }) => name.startsWith('app/'))
    .map(({ name }) => name.replace(/js$/, 'ts'))
    .sort();

const modules: Record<string, string[]> = {};
for (const { name, device } of startScreens) {
  modules[`${name}, ${device}`] = await onDevice(browser, devices[device], async (page) =>
    modulesIn(await measureScriptsUntil(page, address, 'ion-content h1')),
  );
}
for (const { name, device } of oddsScreens) {
  modules[`${name}, ${device}`] = await onDevice(browser, devices[device], async (page) =>
    modulesIn(await measureFirstOdds(page, examples[name])),
  );
}
await writeFile(list, `${JSON.stringify(modules, undefined, 2)}\n`);

await browser.close();
await sandbox.close();
