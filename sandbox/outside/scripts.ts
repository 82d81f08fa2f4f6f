import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { Content } from '../server/api.ts';
import { number, record } from '../server/fields.ts';
import type { Operator } from '../operator.ts';

const mostCalls = 1000;

/**
 * The scripts in this folder play those of outside services. Each runs in a function of its own. There,
 * `record(call)` records what the service was told, `ask(path)` gets an answer of the service, and
 * `load(file)` loads another script of this folder.
 */
export function outsideScriptsDomain({ api, outside }: Operator): void {
  const calls: Record<string, unknown>[] = [];
  let unreadMessages = 0;

  for (const file of readdirSync(import.meta.dirname).filter((name) => name.endsWith('.js'))) {
    const source = readFileSync(join(import.meta.dirname, file), 'utf8');
    outside.get(`/scripts/${file}`, () => new Content('text/javascript', wrapped(file, source)));
  }
  outside.open('scripts', '/calls', '/unread', '/unread/read');
  outside.post('/calls', ({ body }) => {
    calls.push(record(body));
    if (calls.length > mostCalls) calls.shift();
  });
  outside.get('/unread', () => unreadMessages);
  outside.post('/unread/read', () => {
    unreadMessages = 0;
  });

  api.control('scripts', 'calls', () => calls);
  api.control('crm', 'set-unread', (body) => {
    unreadMessages = number(body, 'count');
  });
}

function wrapped(file: string, source: string): string {
  return `(async () => {
const address = document.currentScript.src;
const ask = (path, options) => fetch(new URL(path, address), options);
const record = (call) => void ask('/calls', {
  method: 'POST',
  body: JSON.stringify({ script: '${file}', ...call }),
}).then((answer) => answer.text()).catch(() => undefined);
const load = (file, allow = String) => new Promise((resolve) => {
  const script = document.createElement('script');
  script.onload = resolve;
  script.src = allow(new URL(file, address).href);
  document.head.append(script);
});
${source}
})();`;
}
