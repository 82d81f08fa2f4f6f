import { readFile, stat } from 'node:fs/promises';
import { join } from 'node:path';
import { scriptKilobytes } from './first-screens.ts';
import type { Scripts } from './pack-scripts.ts';

async function kilobytesOf(folder: string, names: string[]): Promise<number> {
  const files = await Promise.all(
    // The smallest files are sent uncompressed.
    names.map((name) => stat(join(folder, `${name}.br`)).catch(() => stat(join(folder, name)))),
  );
  return files.reduce((sum, { size }) => sum + size, 0) / 1000;
}

/** Prints how much each first screen downloads. Too much does not fail the build, only `npm test`. */
export async function checkSizes(folder: string, { screens }: Scripts): Promise<void> {
  const page = await readFile(join(folder, 'index.html'), 'utf8');
  const always = [...page.matchAll(/<script [^>]*src="([^"]+)"/g)].map(([, name]) => name);
  const downloads = screens.map(({ name, device, files }) => ({
    title: `${name}, ${device}`,
    files: [...always, ...files],
    budget: name === 'start' ? scriptKilobytes.home : scriptKilobytes.odds,
  }));

  console.log('Compressed scripts of the first screens');
  for (const { title, files, budget } of downloads) {
    const size = await kilobytesOf(folder, files);
    const line = `  ${title.padEnd(38)} ${size.toFixed(1)} KB of ${budget}`;
    if (size <= budget) console.log(line);
    else console.warn(`${line}  TOO LARGE: see "The build and its size" in README.md`);
  }
}
