import { execFileSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync } from 'node:fs';
import {
  copyFile,
  glob,
  mkdir,
  readdir,
  readFile,
  rename,
  rm,
  stat,
  writeFile,
} from 'node:fs/promises';
import { join, parse, resolve } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress } from 'node:zlib';
import { minifySync } from '@swc/core';
import { rolldown } from 'rolldown';
import { languages } from '../app/platform/base/configuration/languages.ts';
import { checkSizes } from './check-sizes.ts';
import { furtherScreens } from './first-screens.ts';
import { joinIcons } from './join-icons.ts';
import { makeAppIcons } from './make-app-icons.ts';
import { packScripts, type Scripts } from './pack-scripts.ts';

const folder = 'dist';
const mapFolder = 'dist-maps';
const compress = promisify(brotliCompress);

/** Changes a part of a file that Angular has written. An update of Angular may write it differently. */
async function change(
  name: string,
  part: RegExp,
  edit: (...found: string[]) => string,
): Promise<void> {
  const path = join(folder, name);
  const text = await readFile(path, 'utf8');
  if (!part.test(text)) throw new Error(`${name} has changed: nothing in it matches ${part}`);
  await writeFile(path, text.replace(part, edit));
}

const addToHead = (tags: string): Promise<void> =>
  change('index.html', /<\/head>/, (end) => tags + end);

/**
 * The same page answers all addresses. It lists the files of each first screen, and `preload.js` loads
 * those for the current address. Otherwise the browser would learn of a file only when the file that
 * imports it has arrived.
 */
async function nameScripts({ main, addresses, screens }: Scripts): Promise<void> {
  const further = furtherScreens.map((screen) => ({ ...screen, files: [] }));
  const lists = [...screens, ...further].map(
    ({ name, path, device, files }) =>
      `<meta name="screen" data-look="${name}" data-path="${path}" data-device="${device}" content="${files.join(' ')}">`,
  );
  // Browsers take the map only before the first module, and the content policy only with the nonce.
  const map = `<script type="importmap" nonce="CSP_NONCE">${JSON.stringify({ imports: addresses })}</script>`;
  await addToHead(map + lists.join(''));
  // Styles, texts and names are small, and come before the scripts where the server keeps to priorities.
  const script = `<script fetchpriority="low" src="${main}"`;
  await change('index.html', /<script src="main-[^"]+"/, () => script);
}

/** An open page learns by this mark that there is a newer client. The page names all files that can change. */
async function markClient(): Promise<void> {
  const html = await readFile(join(folder, 'index.html'));
  const mark = createHash('sha256').update(html).digest('base64url').slice(0, 8);
  await addToHead(`<meta name="client" content="${mark}">`);
}

/** The small scripts need no words of paths, which are half of the table of languages. */
const withoutPaths = (table: string): string =>
  JSON.stringify(JSON.parse(table), (key, value: unknown) => (key === 'paths' ? undefined : value));

/** Joins scripts with what they import into one without imports. They run in this order. */
async function joinScripts(paths: string[]): Promise<string> {
  const lines = paths.map((path) => `import ${JSON.stringify(resolve(path))};`);
  const entry = 'page-scripts';
  await using bundle = await rolldown({
    input: entry,
    plugins: [
      {
        name: entry,
        resolveId: (id) => (id === entry ? id : null),
        load: async (id) => {
          if (id === entry) return lines.join('');
          if (id.endsWith('languages.json')) return withoutPaths(await readFile(id, 'utf8'));
          if (!id.endsWith('.css')) return null;
          const styles = (await readFile(id, 'utf8')).replace(/\/\*.*?\*\//gs, '');
          const code = `export default ${JSON.stringify(styles.replace(/\s+/g, ' '))}`;
          return { code, moduleType: 'js' };
        },
      },
    ],
  });
  const { output } = await bundle.generate({ format: 'iife' });
  return minifySync(output[0].code, { ecma: 2022 }).code;
}

/**
 * Puts the small scripts in `assets` into the one that the page loads first, to save requests. It runs before the
 * browser reads on, so that the loading picture stands at once.
 */
async function joinPageScripts(): Promise<void> {
  const names = ['splash', 'early-answers', 'first-look', 'preload', 'offline'];
  const code = await joinScripts(names.map((name) => `assets/${name}.js`));
  await Promise.all(
    (await readdir('assets'))
      .filter((name) => /^(first-|languages)/.test(name) || names.includes(parse(name).name))
      .map((name) => rm(join(folder, 'assets', name))),
  );
  await writeFile(join(folder, 'assets/splash.js'), code);
  await change('index.html', /<script type="module" (?=src="assets\/)/, () => '<script ');
  await change('index.html', /(?<=<html lang=")\w+/, () => Object.keys(languages)[0]);
}

async function joinIconsOfStyles(): Promise<void> {
  for await (const path of glob(join(folder, 'styles-*.css'))) {
    await writeFile(path, joinIcons(await readFile(path, 'utf8')));
  }
}

/** Angular puts the styles into the head, where the browser draws nothing before they are loaded. */
async function drawSplashFirst(): Promise<void> {
  const untilClient = /(<link rel="stylesheet"[^>]*>)([^]*)(?=<tq-root)/;
  await change('index.html', untilClient, (_, styles, between) => between + styles);
}

/** The maps lead from a fault at a player to the source. They hold the sources, so they are not handed out. */
async function moveMaps(): Promise<void> {
  await rm(mapFolder, { recursive: true, force: true });
  await mkdir(mapFolder);
  for await (const name of glob('*.map', { cwd: folder })) {
    const isInUse = existsSync(join(folder, parse(name).name));
    if (isInUse) await rename(join(folder, name), join(mapFolder, name));
    else await rm(join(folder, name));
  }
}

/** The offline worker's list of files holds their hashes, so no file may change after this. */
async function addOfflineWorker(): Promise<void> {
  await writeFile(join(folder, 'offline-worker.js'), await joinScripts(['app/offline-worker.js']));
  const worker = 'ngsw-worker.js';
  await copyFile(join('node_modules/@angular/service-worker', worker), join(folder, worker));
  // On localhost it would hold up every request of the first visit until all files are stored: a player who
  // opens a game meanwhile would wait for some hundred others. Elsewhere it stores them when nothing else loads.
  const holdsUp = /(?<=if \()isLocalhost\(this\.scope\.registration\.scope\)(?=\))/;
  await change(worker, holdsUp, () => 'false');
  execFileSync('ngsw-config', [folder, 'ngsw-config.json'], { stdio: 'inherit' });
}

/**
 * Writes "x.js.br" beside "x.js". The strongest compression is slow, but runs only once for all visitors.
 */
async function pack(name: string): Promise<void> {
  const path = join(folder, name);
  const file = await stat(path);
  // With `--apart` there is a folder named after the package hls.js.
  if (!file.isFile() || file.size < 200) return;
  await writeFile(`${path}.br`, await compress(await readFile(path)));
}

const scripts = await packScripts(folder, process.argv.includes('--apart'));
await moveMaps();
await nameScripts(scripts);
await joinPageScripts();
await joinIconsOfStyles();
await drawSplashFirst();
await makeAppIcons(folder);
await markClient();
await addOfflineWorker();

const names = await readdir(folder, { recursive: true });
await Promise.all(names.filter((name) => /\.(css|js|json|svg)$/.test(name)).map(pack));
await checkSizes(folder, scripts);
