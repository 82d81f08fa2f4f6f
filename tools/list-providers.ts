import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { outsideProviders, type OutsideProvider } from '../app/platform/base/outside-providers.ts';

const readme = join(import.meta.dirname, '../README.md');
const section = /(?<=<!-- npm run providers -->\n\n).*?(?=\n\n<!-- end of the providers -->)/s;

function describe(provider: OutsideProvider) {
  const { purpose, address, uses, hosts, policies, consentBox } = provider;
  const [place, key] = address;
  const further = Object.entries(hosts ?? {}).map(
    ([use, names]) => `${use} also of ${names.map((name) => `\`${name}\``).join(' and ')}`,
  );
  const named = policies?.map((name) => `policy \`${name}\``) ?? [];
  const boxes = consentBox ? [`waits for the box \`${consentBox}\``] : [];
  const details = [...uses, ...further, ...named, ...boxes].join(', ');
  return `- ${purpose}: \`${key}\` in \`${place}\` (${details})`;
}

/** The README as it is, and as it should be according to the register of outside providers. */
export function compareReadme(): { current: string; wanted: string } {
  const current = readFileSync(readme, 'utf8');
  const list = Object.values(outsideProviders).map(describe).join('\n');
  return { current, wanted: current.replace(section, () => list) };
}

if (import.meta.main) writeFileSync(readme, compareReadme().wanted);
