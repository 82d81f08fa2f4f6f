import type { Operator } from '../operator.ts';
import { flag, number, optional, text } from '../server/fields.ts';
import { parameterNumbers } from './configuration.ts';

/** Controls for the connections between client and operator. */
export function connectionDomain({ api, clock, faults, line, sockets }: Operator): void {
  api.control('socket', 'reload', (body) => {
    sockets.send({ kind: 'reload', part: text(body, 'part') });
  });
  api.control('socket', 'parameter', (body) => {
    const key = number(body, 'key');
    const name = Object.keys(parameterNumbers).find((known) => parameterNumbers[known] === key);
    sockets.send({ kind: 'parameter', key, name, value: text(body, 'value') });
  });
  /** Cuts the line for some seconds. Without a number it is back at once. */
  const dropConnections = (body: unknown) => {
    const isSilent = optional(flag, body, 'silent') ?? false;
    line.cut(optional(number, body, 'seconds') ?? 0, isSilent);
    if (!isSilent) sockets.dropAll();
  };
  api.control('socket', 'drop', dropConnections);
  api.control('live', 'drop-connection', dropConnections);
  api.control('socket', 'clients', () => sockets.connected());

  api.control('http', 'fail', (body) => {
    const times = optional(number, body, 'times') ?? 1;
    const status = optional(number, body, 'status') ?? 0;
    faults.plan({ path: text(body, 'path'), times, status, delay: 0 });
  });
  api.control('http', 'delay', (body) => {
    const times = optional(number, body, 'times') ?? 1;
    faults.plan({ path: text(body, 'path'), times, delay: number(body, 'milliseconds') });
  });
  api.control('http', 'requests', () => faults.requests());

  api.control('sandbox', 'set-clock', (body) => clock.setOffset(number(body, 'offsetMs')));
}
