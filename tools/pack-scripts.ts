import { readFile, rm } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { minify } from '@swc/core';
import { rolldown, type OutputChunk, type Plugin, type RenderedChunk } from 'rolldown';
import { firstScreens, liveScreens, type Screen } from './first-screens.ts';
import { isKit, readModules } from './module-files.ts';
import { ScriptNames, shorten } from './script-names.ts';

/**
 * Ionic always loads these helpers at the start, each from a file too small to compress well. The
 * main file includes them.
 */
const kitHelpers = ['startFocusVisible', 'startKeyboardAssist', 'startTapClick'];

/** From this size on, code that only some lists need is worth a file of its own. */
const leastListSize = 3000;

type Outputs = Record<
  string,
  { entryPoint?: string; inputs: object; imports: { path: string; kind: string }[] }
>;

export interface Scripts {
  main: string;
  /** The files by the names that the scripts import. */
  addresses: Record<string, string>;
  /** The files that each first screen needs in addition to the main file. */
  screens: (Screen & { files: string[] })[];
}

/**
 * Angular names its files after their content, and with the names the order changes in which they are bundled.
 * So the bundler knows them by names that come from their sources. They are short, because some get into the scripts.
 */
function nameAfterSources(outputs: Outputs): Map<string, string> {
  const sources = new Map<string, string>();
  for (const [file, { entryPoint, inputs }] of Object.entries(outputs)) {
    // Workers run apart from the page and stay as Angular has made them.
    if (!file.endsWith('.js') || entryPoint?.endsWith('.worker.ts')) continue;
    sources.set(file, entryPoint ? `import ${entryPoint}` : Object.keys(inputs).sort()[0]);
  }
  const names = shorten([...sources.values()]);
  return new Map([...sources].map(([file, source]) => [file, `${names.get(source)}.js`]));
}

/** Angular's files with these modules, and all files that they import at once. */
function filesFor(modules: string[], outputs: Outputs): Set<string> {
  // A module that is no longer loaded on demand is part of the files that import it.
  const files = new Set(
    Object.keys(outputs).filter((name) => modules.includes(outputs[name].entryPoint ?? '')),
  );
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
 * both. The lists of the offer are also apart for each device, and what only some lists need is apart too. What
 * the start page shares with the others is part of the main file.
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

/** A script is known by the file that it opens, else by the first of those that it contains. */
const keyOf = ({ facadeModuleId, moduleIds }: RenderedChunk): string =>
  facadeModuleId
    ? `import ${basename(facadeModuleId)}`
    : moduleIds.map((path) => basename(path)).sort()[0];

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
const minifyScripts = (scriptNames: ScriptNames | undefined): Plugin => ({
  name: 'minify-scripts',
  async renderChunk(script, { fileName }, _options, { chunks }) {
    const named = scriptNames?.rename(script, fileName, Object.values(chunks)) ?? script;
    const { code, map = '{}' } = await minify(named, {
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
});

/**
 * Bundles Angular's scripts again, together with `@ionic/core`. Angular leaves this package out (see
 * angular.json), because it would put everything that any page uses of it into the main file as soon as
 * one name is imported. `isApart` leaves the modules in files of their own, named after them, to see
 * which ones a screen loads.
 */
export async function packScripts(folder: string, isApart: boolean): Promise<Scripts> {
  const statistics = join(folder, 'browser-stats.json');
  const text = await readFile(statistics, 'utf8');
  const lastingNames = nameAfterSources((JSON.parse(text) as { outputs: Outputs }).outputs);
  const renamed = text.replace(/[\w-]+\.js/g, (file) => lastingNames.get(file) ?? file);
  const { outputs } = JSON.parse(renamed) as { outputs: Outputs };
  const mainFiles = filesFor(['app/main.ts'], outputs);
  const [mainFile] = mainFiles;
  const packed = isApart ? [] : firstScreens;
  const filesOfScreens = packed.map(({ modules }) => filesFor(modules, outputs));
  const screensOf = (path: string): Screen[] =>
    packed.filter((_, place) => filesOfScreens[place].has(basename(path)));

  const names = isApart ? undefined : new ScriptNames(keyOf);
  await using bundle = await rolldown({
    input: { main: join(folder, mainFile) },
    preserveEntrySignatures: false,
    // The kit says this itself, but its index is only optimized when it is repeated here.
    treeshake: { moduleSideEffects: (path) => !isKit(path) },
    plugins: [readModules(folder, lastingNames), minifyScripts(names)],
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
    // `ScriptNames` shortens these names in a way that lasts.
    minifyInternalExports: false,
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
          debugName: 'some lists',
          name: (path) => {
            const screens = screensOf(path);
            const group = groupOf(screens);
            if (!group || !['phone', 'desktop', 'lists'].includes(group)) return null;
            return [group, ...screens.map(({ name }) => name)].join();
          },
          includeDependenciesRecursively: false,
          minSize: leastListSize,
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

  const replaced = [statistics, ...[...lastingNames.keys()].map((name) => join(folder, name))];
  await Promise.all(replaced.map((path) => rm(path)));
  const screens = packed.map((screen) => ({
    ...screen,
    files: chunksFor((path) => screensOf(path).includes(screen), chunks)
      .filter((chunk) => chunk !== main)
      .map(({ fileName }) => fileName),
  }));
  const addresses = names?.addressesOf(chunks) ?? {};
  return { main: main.fileName, addresses, screens };
}
