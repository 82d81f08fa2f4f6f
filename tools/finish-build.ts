import { execFileSync } from 'node:child_process';
import { copyFile, readdir, readFile, rm, stat, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress } from 'node:zlib';
import { minify } from '@swc/core';

/** Parts of the home page and of the offer that come as files of their own. */
const firstScreen = [
  'app/shell/layouts/landing-layout.component.ts',
  'app/shell/coming-soon/coming-soon-page.component.ts',
  'app/shell/layouts/offer-layout.component.ts',
];

/** Parts of the offer's first screen that the desktop does without. */
const firstScreenOfPhones = [
  'app/prematch/pages/offer-highlighted/top-leagues-container.component.ts',
  'app/prematch/pages/sport-chips/sports-slide-filter.component.ts',
];

interface Output {
  entryPoint?: string;
  imports: { path: string; kind: string }[];
}

const folder = 'dist';
const compress = promisify(brotliCompress);

async function change(name: string, edit: (text: string) => string): Promise<void> {
  const path = join(folder, name);
  await writeFile(path, edit(await readFile(path, 'utf8')));
}

/** The file that holds a module, and all that it cannot start without. */
function filesFor(module: string, outputs: Record<string, Output>): string[] {
  const entry = Object.keys(outputs).find((name) => outputs[name].entryPoint === module);
  if (!entry) throw new Error(`${module} is no file of its own: correct the list of this script`);
  const files = new Set([entry]);
  for (const name of files) {
    for (const { path, kind } of outputs[name].imports) {
      if (kind === 'import-statement') files.add(path);
    }
  }
  return [...files];
}

/**
 * The bundler shortens each module by itself. Once more over whole files takes another
 * fifteenth off the download.
 */
async function shorten(name: string): Promise<void> {
  const path = join(folder, name);
  const options = { module: true, ecma: 2022, compress: { passes: 2 }, mangle: { toplevel: true } };
  await writeFile(path, (await minify(await readFile(path, 'utf8'), options)).code);
}

/** Without this the browser learns of each file only when the one that needs it has arrived. */
async function requestFirstScreenAtOnce(outputs: Record<string, Output>): Promise<void> {
  const [main, ...parts] = new Set(
    ['app/main.ts', ...firstScreen].flatMap((module) => filesFor(module, outputs)),
  );
  const phoneParts = new Set(firstScreenOfPhones.flatMap((module) => filesFor(module, outputs)));
  for (const name of [main, ...parts]) phoneParts.delete(name);
  const links = [
    ...parts.map((name) => `<link rel="modulepreload" href="${name}">`),
    ...[...phoneParts].map(
      (name) => `<link rel="modulepreload" href="${name}" media="(max-width: 1023px)">`,
    ),
  ].join('');
  await change('index.html', (html) => html.replace('</body>', `${links}</body>`));
  // Chromium then compiles while it downloads, which takes a seventh off the work of the start.
  await change(main, (script) => `//# allFunctionsCalledOnLoad\n${script}`);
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

const statistics = join(folder, 'browser-stats.json');
const { outputs } = JSON.parse(await readFile(statistics, 'utf8')) as {
  outputs: Record<string, Output>;
};
await rm(statistics);
await Promise.all(
  Object.keys(outputs)
    .filter((name) => name.endsWith('.js'))
    .map(shorten),
);
await requestFirstScreenAtOnce(outputs);
await addOfflineWorker();

const names = await readdir(folder, { recursive: true });
await Promise.all(names.filter((name) => /\.(css|js|json|svg)$/.test(name)).map(pack));
