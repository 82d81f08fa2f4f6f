import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import {
  outsideProviders,
  type OutsideProvider,
} from '../app/platform/base/outside/outside-providers.ts';
import { trackerBoxes } from '../app/platform/base/outside/tracker-boxes.ts';

const page = join(import.meta.dirname, '../docs/outside-providers.md');
const section = /(?<=<!-- npm run providers -->\n\n).*?(?=\n\n<!-- end of the providers -->)/s;

const boxes = new Map<string, string>(Object.entries(trackerBoxes));

function describe([name, provider]: [string, OutsideProvider]) {
  const { purpose, address, uses, hosts, policies } = provider;
  const [place, key] = address;
  const further = Object.entries(hosts ?? {}).map(
    ([use, names]) => `${use} also of ${names.map((host) => `\`${host}\``).join(' and ')}`,
  );
  const named = policies?.map((policy) => `policy \`${policy}\``) ?? [];
  const consent = boxes.has(name) ? [`waits for the box \`${boxes.get(name)}\``] : [];
  const details = [...uses, ...further, ...named, ...consent].join(', ');
  return `- ${purpose}: \`${key}\` in \`${place}\` (${details})`;
}

/** The page about outside providers as it is, and as it should be according to their register. */
export function compareProviders(): { current: string; wanted: string } {
  const current = readFileSync(page, 'utf8');
  const list = Object.entries(outsideProviders).map(describe).join('\n');
  return { current, wanted: current.replace(section, () => list) };
}

if (import.meta.main) writeFileSync(page, compareProviders().wanted);
