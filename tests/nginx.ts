import { execFile } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer, type AddressInfo, type Server } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import { promisify } from 'node:util';
import { findProgram } from '../tools/browser.ts';
import { clientFolder, test as base } from './client.ts';
import { NginxStandIn } from './nginx-stand-in.ts';

const run = promisify(execFile);
const root = join(import.meta.dirname, '..');
const brotli = '/usr/lib/nginx/modules/ngx_http_brotli_static_module.so';
const nginx = existsSync(brotli) ? findProgram('nginx') : undefined;

/** What can serve by `docs/nginx.conf` on this machine. */
export const programs = ['stand-in', ...(nginx ? ['nginx'] : [])];

/** Serves the client by `docs/nginx.conf`, with the sandbox operator as the back end. */
export interface WebServer {
  address: string;
  log(): string;
}

export const test = base.extend<{ program: string; webServer: WebServer }>({
  program: ['stand-in', { option: true }],
  webServer: async ({ sandbox, program }, use) => {
    const folder = mkdtempSync(join(tmpdir(), 'nginx-'));
    const configuration = `${sandbox.address}/ovix/configuration.json`;
    const policy = join(folder, 'policy.conf');
    await run(process.execPath, [join(root, 'tools/print-policy.ts'), configuration, policy]);
    const text = readFileSync(join(root, 'docs/nginx.conf'), 'utf8')
      .replaceAll('/etc/nginx/client', folder)
      .replaceAll('/var/log/nginx', folder)
      .replaceAll('/srv/client', clientFolder)
      .replace('127.0.0.1:8080', new URL(sandbox.address).host);
    const { port, stop } = await (program === 'nginx'
      ? startNginx(text, folder)
      : startStandIn(text));
    await use({
      address: `http://localhost:${port}`,
      log: () => readFileSync(join(folder, 'client.log'), 'utf8'),
    });
    await stop();
    rmSync(folder, { recursive: true });
  },
});

interface Started {
  port: number;
  stop(): Promise<unknown>;
}

async function startStandIn(text: string): Promise<Started> {
  const { server } = new NginxStandIn(text);
  const port = await listen(server);
  return {
    port,
    stop: async () => {
      server.closeAllConnections();
      server.close();
    },
  };
}

/** Without certificates, because the browser of the flows would not trust them. */
async function startNginx(text: string, folder: string): Promise<Started> {
  const place = createServer();
  const port = await listen(place);
  await once(place.close(), 'close');
  const site = text
    .replace('listen 80;', `listen unix:${folder}/redirect;`)
    .replace('listen 443 ssl http2;', `listen ${port};`)
    .replaceAll(/ssl_certificate.*;/g, '');
  const kinds = ['client_body', 'proxy', 'fastcgi', 'uwsgi', 'scgi'];
  const file = join(folder, 'nginx.conf');
  writeFileSync(
    file,
    `load_module ${brotli};
    user root;
    pid ${folder}/pid;
    error_log ${folder}/error.log;
    events {}
    http {
      include /etc/nginx/mime.types;
      ${kinds.map((kind) => `${kind}_temp_path ${folder}/${kind};`).join('\n')}
      ${site}
    }`,
  );
  const running = run(nginx!, ['-c', file, '-g', 'daemon off;']);
  let hasFailed = false;
  running.catch(() => (hasFailed = true));
  const answers = () => fetch(`http://localhost:${port}`).catch(() => null);
  while (!hasFailed && !(await answers())) await setTimeout(20);
  // It tells why.
  if (hasFailed) await running;
  return {
    port,
    stop: () => {
      running.child.kill();
      return running;
    },
  };
}

async function listen(server: Server): Promise<number> {
  await once(server.listen(0), 'listening');
  return (server.address() as AddressInfo).port;
}
