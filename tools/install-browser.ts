import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { chromium } from '@playwright/test';
import { findBrowser } from './browser.ts';

const run = (command: string, ...args: string[]): boolean =>
  spawnSync(command, args, { stdio: 'inherit' }).status === 0;

const installPackage = (name: string): boolean => run('apt-get', 'install', '-y', '-qq', name);

/** Installs a package of Debian if the user is root, or else the browser of the test tool. */
function installBrowser(): boolean {
  console.log('No Chromium found; installing one.');
  const isRoot = process.getuid?.() === 0;
  return (
    (isRoot &&
      run('apt-get', 'update', '-qq') &&
      (installPackage('chromium-headless-shell') || installPackage('chromium'))) ||
    run('npx', 'playwright', 'install', 'chromium')
  );
}

if (!findBrowser() && !existsSync(chromium.executablePath()) && !installBrowser()) {
  console.error(
    'The browser flows need Chromium and none could be installed. ' +
      'Install it, or name one in the environment variable CHROMIUM.',
  );
  process.exitCode = 1;
}
