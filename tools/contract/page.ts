import { sportNames } from '../../sandbox/start-up/sport-names.ts';
import { firstSentence, type Entry } from './open-api.ts';
import type { MessageKind } from './socket-api.ts';

const section = /(?<=<!-- npm run contract -->\n).*?(?=<!-- end of the contract -->)/s;

/** What stands before and after the generated part of a page was written by hand. */
export const replaceSection = (page: string, text: string): string =>
  page.replace(section, () => `\n${text}\n\n`);

const callers = { always: 'player', sometimes: 'both', never: 'anybody' };

/** The page with new tables. */
export function writePage(page: string, entries: Entry[], kinds: MessageKind[]): string {
  const areas = [...new Set(entries.map(({ area }) => area))].sort();
  const tables = areas.map((area) => {
    const rows = entries.filter((entry) => entry.area === area).map(writeRow);
    return `### ${area}\n\n| address | who | what |\n| --- | --- | --- |\n${rows.join('\n')}`;
  });
  const messages = kinds.map(({ kind, purpose }) => `| \`${kind}\` | ${purpose} |`);
  const socket = `### Messages of the operator\n\n| kind | what |\n| --- | --- |\n${messages.join('\n')}`;
  return replaceSection(page, [...tables, socket].join('\n\n'));
}

/** The page with the messages as they stand in the code. */
export const writeTerminalPage = (page: string, messages: string): string =>
  replaceSection(page, `\`\`\`ts\n${messages.replace(/^\/\/.*\n/gm, '').trim()}\n\`\`\``);

/** The page with all sports that have an icon. Those that the sandbox does not know have no name. */
export function writeSymbols(page: string, icons: string): string {
  const names = new Map(sportNames('en').map(({ sportTypeCode, name }) => [sportTypeCode, name]));
  const codes = new Set(Array.from(icons.matchAll(/\.sport-([A-Z]\w*)/g), ([, code]) => code));
  const sports = [...codes].map((code) => `\`${code}\` ${names.get(code) ?? ''}`.trim());
  return replaceSection(page, `${sports.join(', ')}.`);
}

const writeRow = ({ method, path, purpose, facts }: Entry): string =>
  `| \`${method.toUpperCase()} ${path}\` | ${callers[facts.session]} | ${firstSentence(purpose)} |`;
