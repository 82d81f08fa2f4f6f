import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';

/** The first one cannot show a window and opens pages three times as fast as the others. */
const names = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
];

/** The Chromium named by the setting CHROMIUM or found on the PATH; undefined when there is none. */
export function findBrowser(): string | undefined {
  return process.env['CHROMIUM'] ?? findProgram(...names);
}

/** The first of these programs that is on the PATH. */
export function findProgram(...names: string[]): string | undefined {
  const folders = (process.env['PATH'] ?? '').split(delimiter);
  return names.flatMap((name) => folders.map((folder) => join(folder, name))).find(isProgram);
}

function isProgram(path: string): boolean {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    // The file is missing or may not be run: the next place may have the browser.
    return false;
  }
}
