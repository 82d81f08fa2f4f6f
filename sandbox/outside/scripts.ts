import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { Content } from '../server/api.ts';
import { number, record } from '../server/fields.ts';
import type { Operator } from '../operator.ts';

const mostCalls = 1000;

/**
 * The scripts in this folder stand in for those of outside services. Each runs in a function of its
 * own, in which `record(call)` notes what the service was told.
 */
export function outsideScriptsDomain({ api }: Operator): void {
  const calls: Record<string, unknown>[] = [];
  let unreadMessages = 0;

  for (const file of readdirSync(import.meta.dirname).filter((name) => name.endsWith('.js'))) {
    const source = readFileSync(join(import.meta.dirname, file), 'utf8');
    api.get(`/ovix/outside/${file}`, () => new Content('text/javascript', wrapped(file, source)));
  }
  api.post('/ovix/outside/calls', ({ body }) => {
    calls.push(record(body));
    if (calls.length > mostCalls) calls.shift();
  });
  api.get('/ovix/outside/unread', () => unreadMessages);

  api.control('scripts', 'calls', () => calls);
  api.control('crm', 'set-unread', (body) => {
    unreadMessages = number(body, 'count');
  });
}

function wrapped(file: string, source: string): string {
  return `(() => {
const record = (call) => void fetch('/ovix/outside/calls', {
  method: 'POST',
  body: JSON.stringify({ script: '${file}', ...call }),
}).then((answer) => answer.text()).catch(() => undefined);
${source}
})();`;
}
