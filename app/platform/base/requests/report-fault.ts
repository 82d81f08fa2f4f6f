import { AppVersion } from '../configuration/app-version';
import { textOf } from '../configuration/settings';
import { fitsDesktop } from '../page/fits-desktop';
import type { FaultReport } from './fault-report';

/** A broken page can fail a hundred times in a second, and the first faults tell the reason. */
const mostReports = 5;
const told = new Set<string>();

/**
 * As soon as the player leaves, Firefox and Safari break off what the page still loads, which is no fault. He stays when
 * the link has only started a download.
 */
const leavingMs = 30_000;
let leftAt = -leavingMs;
addEventListener('beforeunload', () => (leftAt = performance.now()));

/**
 * Tells the operator of a fault that nobody has caught, each only once. Without an address in the configuration
 * nobody is told.
 */
export function reportFault(fault: unknown): void {
  // Whatever goes wrong here would be the next fault to report.
  send(fault).catch(() => undefined);
}

async function send(fault: unknown): Promise<void> {
  const address = textOf('faultReportUrl');
  const isLeaving = performance.now() - leftAt < leavingMs;
  if (!address || isLeaving || told.size === mostReports) return;
  const report = describe(fault);
  const key = report.message + report.stack;
  if (told.has(key)) return;
  told.add(key);
  await fetch(address, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(report),
    credentials: 'omit',
    // The report still leaves when the player does.
    keepalive: true,
  });
}

function describe(fault: unknown): FaultReport {
  const { cause } = Object(fault) as Error;
  const faults = cause ? [fault, cause] : [fault];
  return {
    message: faults.map(messageOf).join(': '),
    stack: faults.map(placesOf).findLast(Boolean) ?? '',
    version: AppVersion,
    page: location.pathname.replace(/[^/]*[^a-z/-][^/]*/g, '…'),
    language: document.documentElement.lang,
    viewType: fitsDesktop() ? 'DESKTOP' : 'MOBILE',
    browser: navigator.userAgent,
  };
}

/** A query can hold the tokens of a session. The place in a script stays, and so does the end of a sentence. */
const withoutQueries = (text: string): string =>
  text.replaceAll(`${location.origin}/`, '').replace(/\?\S*?(?=(:\d+:\d+\)?|:)?(\s|$))/g, '');

/** Messages quote answers and addresses, and with them names and amounts. A status at the end stays. */
const messageOf = (fault: unknown): string =>
  withoutQueries(String((Object(fault) as Error).message ?? fault))
    .replace(/"[^"]*"|\S+@\S+/g, '…')
    .replace(/(?<![\w-])(?=[\w-]*\d)[\w-]{8,}(?![\w-]|\.js)|(?<!: )\b\d[\d.,]*\b/g, '…');

/** The lines of the stack that name a place in a script. The others repeat the message. */
const placesOf = (fault: unknown): string => {
  const { stack = '' } = Object(fault) as Error;
  const lines = stack.match(/^( +at |\S*@).*\.js\S*:\d+:\d+\)?$/gm) ?? [];
  return withoutQueries(lines.slice(0, 10).join('\n')).replace(/^ +/gm, '');
};
