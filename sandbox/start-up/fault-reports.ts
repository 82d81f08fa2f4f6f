import { stripVTControlCharacters } from 'node:util';
import type { FaultReport } from '../../app/platform/base/requests/fault-report.ts';
import { text } from '../server/fields.ts';
import type { Operator } from '../operator.ts';

/** Shows in the terminal what goes wrong at the players. */
export function faultReportsDomain({ api }: Operator): void {
  /** Takes a fault of the client. The property `faultReportUrl` can name any other address for it. */
  api.post<FaultReport>('/ovix/faults', ({ body }) => {
    const circumstances = (['version', 'page', 'language', 'viewType', 'browser'] as const).map(
      (name) => text(body, name, 1000),
    );
    const lines = [
      `Fault at a player: ${text(body, 'message', 10_000)}`,
      text(body, 'stack', 10_000),
      circumstances.join(', '),
    ];
    console.warn(stripVTControlCharacters(lines.filter(Boolean).join('\n')));
  });
}
