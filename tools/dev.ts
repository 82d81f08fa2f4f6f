import { spawn, type ChildProcess } from 'node:child_process';
import { watch } from 'node:fs';
import { createServer, type AddressInfo } from 'node:net';

/** The operator's own code, its texts and the rules that it shares with the client. */
const sandboxFolders = ['sandbox', 'app/platform'];

async function freePort(): Promise<number> {
  const server = createServer();
  await new Promise<void>((resolve) => server.listen(0, resolve));
  const { port } = server.address() as AddressInfo;
  await new Promise((resolve) => server.close(resolve));
  return port;
}

const sandboxPort = await freePort();
let sandbox = startSandbox('pipe');
// The sandbox's greeting names players to log in with, which are printed, and addresses
// that nobody needs here.
sandbox.stdout?.on('data', (greeting: Buffer) => {
  process.stdout.write(greeting.toString().replace(/^.*http:.*\n/gm, ''));
});
let pause: NodeJS.Timeout | undefined;
let stopping = false;

function startSandbox(output: 'pipe' | 'ignore'): ChildProcess {
  return spawn('node', ['sandbox/main.ts'], {
    stdio: ['ignore', output, 'inherit'],
    env: { ...process.env, PORT: String(sandboxPort) },
  });
}

function restartSandbox(): void {
  const former = sandbox;
  const start = (): void => void (sandbox = startSandbox('ignore'));
  if (former.exitCode !== null) start();
  else if (!former.killed) former.once('exit', start).kill();
}

for (const folder of sandboxFolders) {
  watch(folder, { recursive: true }, () => {
    clearTimeout(pause);
    pause = setTimeout(restartSandbox, 100);
  });
}

const client = spawn('ng', ['serve', '--proxy-config', 'tools/dev-proxy.ts'], {
  stdio: 'inherit',
  env: { ...process.env, SANDBOX: `http://localhost:${sandboxPort}` },
});
client.on('exit', (status) => {
  sandbox.removeAllListeners('exit').kill();
  process.exit(stopping ? 0 : (status ?? 1));
});
for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.on(signal, () => {
    stopping = true;
    client.kill(signal);
  });
}
