/*
 * Reads the built scripts in `dist`, so a build must exist, and lists those whose text contains
 * the name of a main or chunk file.
 */
import { readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, test } from '../client.ts';

const client = join(import.meta.dirname, '../../dist');

test('no script names the file of another one, which each release may rename', async () => {
  const scripts = (await readdir(client)).filter((name) => /^(main|chunk)-.*\.js$/.test(name));
  // An empty build would otherwise pass unchecked.
  expect(scripts.length).toBeGreaterThan(1);
  const renamedWithOthers: string[] = [];
  for (const script of scripts) {
    const code = await readFile(join(client, script), 'utf8');
    if (scripts.some((name) => code.includes(name))) renamedWithOthers.push(script);
  }
  expect(renamedWithOthers).toEqual([]);
});
