import { execFileSync } from 'node:child_process';
import { copyFile, readdir, readFile, stat, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress } from 'node:zlib';
import { packScripts, type Scripts } from './pack-scripts.ts';

const folder = 'dist';
const compress = promisify(brotliCompress);

async function change(name: string, edit: (text: string) => string): Promise<void> {
  const path = join(folder, name);
  await writeFile(path, edit(await readFile(path, 'utf8')));
}

/** Without the links the browser learns of each file only when the one that needs it has arrived. */
async function nameScripts({ formerMain, main, phoneOffer }: Scripts): Promise<void> {
  const links = phoneOffer
    .map((name) => `<link rel="modulepreload" href="${name}" media="(max-width: 1023px)">`)
    .join('');
  await change('index.html', (html) =>
    html.replace(formerMain, main).replace('</body>', `${links}</body>`),
  );
}

/** The worker's list of files holds their hashes, so nothing may change a file after this. */
async function addOfflineWorker(): Promise<void> {
  await change('index.html', (html) =>
    html.replace('</body>', '<script src="assets/offline.js" async></script></body>'),
  );
  const worker = 'ngsw-worker.js';
  await copyFile(join('node_modules/@angular/service-worker', worker), join(folder, worker));
  execFileSync('ngsw-config', [folder, 'ngsw-config.json'], { stdio: 'inherit' });
}

/** "x.js" gets an "x.js.br", packed as tightly as can be, once for all visitors. */
async function pack(name: string): Promise<void> {
  const path = join(folder, name);
  if ((await stat(path)).size < 200) return;
  await writeFile(`${path}.br`, await compress(await readFile(path)));
}

await nameScripts(await packScripts(folder));
await addOfflineWorker();

const names = await readdir(folder, { recursive: true });
await Promise.all(names.filter((name) => /\.(css|js|json|svg)$/.test(name)).map(pack));
