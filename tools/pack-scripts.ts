import { readFile, rm } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { minify } from '@swc/core';
import { rolldown, type OutputChunk, type Plugin } from 'rolldown';
import { firstScreens, liveScreens, type Screen } from './first-screens.ts';

/**
 * Ionic always loads these helpers at the start, each from a file too small to compress well. The
 * main file includes them.
 */
const kitHelpers = [
  'createGesture',
  'createSwipeBackGesture',
  'startFocusVisible',
  'startKeyboardAssist',
  'startTapClick',
];

type Outputs = Record<string, { entryPoint?: string; imports: { path: string; kind: string }[] }>;

export interface Scripts {
  /** The main file's name as Angular gave it, and its name now. */
  formerMain: string;
  main: string;
  /** The files that each first screen needs in addition to the main file. */
  screens: (Screen & { files: string[] })[];
}

/** Angular's files with these modules, and all files that they import at once. */
function filesFor(modules: string[], outputs: Outputs): Set<string> {
  const files = new Set<string>();
  for (const module of modules) {
    const entry = Object.keys(outputs).find((name) => outputs[name].entryPoint === module);
    // A module that is no longer loaded on demand is part of the files that import it.
    if (entry) files.add(entry);
  }
  for (const name of files) {
    for (const { path, kind } of outputs[name].imports) {
      if (kind === 'import-statement' && path in outputs) files.add(path);
    }
  }
  return files;
}

/**
 * Small files compress badly, and each costs a request. So modules are put together by the kinds of screens
 * that need them: lists, match pages, or both ("odds"), each apart for the offer, for the live offer and for
 * both. The large lists of the offer are also apart for each device. What the start page shares with the
 * others is part of the main file.
 */
function groupOf(screens: Screen[]): string | null {
  if (screens.length === 0) return null;
  const starts = screens.filter(({ name }) => name === 'start');
  if (starts.length > 0) return starts.length === screens.length ? 'start' : 'main';
  const matchPages = screens.filter(({ name }) => name.endsWith('match'));
  const kind =
    matchPages.length === 0 ? 'lists' : matchPages.length === screens.length ? 'match' : 'odds';
  const live = screens.filter((screen) => liveScreens.includes(screen));
  if (live.length > 0) return live.length === screens.length ? `live-${kind}` : `common-${kind}`;
  const [{ device }] = screens;
  const isOfOneDevice = screens.every((screen) => screen.device === device);
  return kind === 'lists' && isOfOneDevice ? device : kind;
}

/** The files with these modules, and all files that they import. */
function chunksFor(isWanted: (path: string) => boolean, chunks: OutputChunk[]): OutputChunk[] {
  const found = new Set(chunks.filter(({ moduleIds }) => moduleIds.some(isWanted)));
  for (const { imports } of found) {
    for (const chunk of chunks) if (imports.includes(chunk.fileName)) found.add(chunk);
  }
  return [...found];
}

/**
 * Angular shortens each module separately. Shortening the whole files again makes them
 * another fifteenth smaller.
 */
const shorten: Plugin = {
  name: 'shorten',
  async renderChunk(script) {
    const { code, map = '{}' } = await minify(script, {
      module: true,
      ecma: 2022,
      compress: { passes: 4, keep_fargs: false },
      mangle: { toplevel: true },
      sourceMap: true,
    });
    const { mappings, ...names } = JSON.parse(map) as { mappings: string };
    // With this line Chromium compiles while it downloads, which saves a seventh of the work at the
    // start, and a tenth when another area opens. In the map, ";" stands for it.
    return {
      code: `//# allFunctionsCalledOnLoad\n${code}`,
      map: { ...names, mappings: `;${mappings}` },
    };
  },
};

/** Lets the maps of the new files lead to the sources, and not only to Angular's files. */
const readMaps: Plugin = {
  name: 'read-maps',
  async load(path) {
    const map = await readFile(`${path}.map`, 'utf8').catch(() => null);
    return map && { code: await readFile(path, 'utf8'), map };
  },
};

/**
 * Bundles Angular's scripts again, together with `@ionic/core`. Angular leaves this package out (see
 * angular.json), because it would put everything that any page uses of it into the main file as soon as
 * one name is imported. `isApart` leaves the modules in files of their own, named after them, to see
 * which ones a screen loads.
 */
export async function packScripts(folder: string, isApart: boolean): Promise<Scripts> {
  const statistics = join(folder, 'browser-stats.json');
  const { outputs } = JSON.parse(await readFile(statistics, 'utf8')) as { outputs: Outputs };
  const mainFiles = filesFor(['app/main.ts'], outputs);
  const [formerMain] = mainFiles;
  const packed = isApart ? [] : firstScreens;
  const filesOfScreens = packed.map(({ modules }) => filesFor(modules, outputs));
  const screensOf = (path: string): Screen[] =>
    packed.filter((_, place) => filesOfScreens[place].has(basename(path)));

  await using bundle = await rolldown({
    input: { main: join(folder, formerMain) },
    preserveEntrySignatures: 'allow-extension',
    // The package says this itself, but its index is only optimized when it is repeated here.
    treeshake: { moduleSideEffects: (path) => !/@ionic[\\/]core/.test(path) },
    plugins: [readMaps, shorten],
    // It would say that these two take most of the time.
    checks: { bundlerTimings: false },
  });
  const { output } = await bundle.write({
    dir: folder,
    entryFileNames: 'main-[hash].js',
    chunkFileNames: ({ facadeModuleId }) => {
      const module = isApart && facadeModuleId && outputs[basename(facadeModuleId)]?.entryPoint;
      return module ? module.replace(/ts$/, 'js') : 'chunk-[hash].js';
    },
    minify: false,
    sourcemap: 'hidden',
    codeSplitting: {
      groups: [
        {
          debugName: 'main',
          name: (path, modules) =>
            mainFiles.has(basename(path)) ||
            groupOf(screensOf(path)) === 'main' ||
            modules.getModuleInfo(path)?.exports.some((name) => kitHelpers.includes(name))
              ? 'main'
              : null,
        },
        {
          debugName: 'screens',
          name: (path) => groupOf(screensOf(path)),
          includeDependenciesRecursively: false,
        },
      ],
    },
  });
  const chunks = output.filter((file) => file.type === 'chunk');
  const main = chunks.find(({ isEntry }) => isEntry);
  if (!main) throw new Error('The new bundle has no main file');

  // Workers run apart from the page and stay as Angular has made them.
  const replaced = Object.keys(outputs).filter(
    (name) => name.endsWith('.js') && !outputs[name].entryPoint?.endsWith('.worker.ts'),
  );
  await Promise.all(
    [statistics, ...replaced.map((name) => join(folder, name))].map((path) => rm(path)),
  );
  const screens = packed.map((screen) => ({
    ...screen,
    files: chunksFor((path) => screensOf(path).includes(screen), chunks)
      .filter((chunk) => chunk !== main)
      .map(({ fileName }) => fileName),
  }));
  return { formerMain, main: main.fileName, screens };
}
