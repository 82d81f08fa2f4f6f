import { readFile, rm } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { minify } from '@swc/core';
import { rolldown, type OutputChunk, type Plugin } from 'rolldown';
import { homeModules, largestScreen, oddsScreens, type Screen } from './first-screens.ts';

/** The kit sends for these helpers by itself at every start, each in a file too small to compress. */
const kitHelpers = [
  'createGesture',
  'createSwipeBackGesture',
  'startFocusVisible',
  'startKeyboardAssist',
  'startTapClick',
];

type Outputs = Record<string, { entryPoint?: string; imports: { path: string; kind: string }[] }>;

export interface Scripts {
  /** The main file as Angular called it, and as it is called now. */
  formerMain: string;
  main: string;
  /** What each screen with odds needs beside it. */
  screens: (Screen & { files: string[] })[];
}

/** Angular's files that hold these modules, and all that they cannot start without. */
function filesFor(modules: string[], outputs: Outputs): Set<string> {
  const files = new Set<string>();
  for (const module of modules) {
    const entry = Object.keys(outputs).find((name) => outputs[name].entryPoint === module);
    // One that is no longer loaded on demand comes with those that import it.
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
 * Small files compress badly, so all that serves the same screens becomes one file.
 * `largestScreen` has the least room, so what it shares with others makes just two files, of which
 * those others load more than they need: "odds" with the match page, "lists" with the phone's lists.
 */
function groupOf(screens: Screen[]): string | null {
  if (screens.includes(largestScreen)) {
    if (screens.some(({ name }) => name === 'match')) return 'odds';
    if (screens.some(({ device }) => device === 'phone')) return 'lists';
  }
  return screens.map(({ name, device }) => `${name}-${device}`).join('-') || null;
}

/** The files that hold these modules, and all that they import. */
function chunksFor(isWanted: (path: string) => boolean, chunks: OutputChunk[]): OutputChunk[] {
  const found = new Set(chunks.filter(({ moduleIds }) => moduleIds.some(isWanted)));
  for (const { imports } of found) {
    for (const chunk of chunks) if (imports.includes(chunk.fileName)) found.add(chunk);
  }
  return [...found];
}

/** Angular shortens each module by itself. Once more over whole files takes another fifteenth off. */
const shorten: Plugin = {
  name: 'shorten',
  async renderChunk(script, { isEntry }) {
    const { code } = await minify(script, {
      module: true,
      ecma: 2022,
      compress: { passes: 4, keep_fargs: false },
      mangle: { toplevel: true },
    });
    // Chromium then compiles while it downloads, which takes a seventh off the work of the start.
    return isEntry ? `//# allFunctionsCalledOnLoad\n${code}` : code;
  },
};

/**
 * Bundles Angular's scripts anew, together with `@ionic/core`. Angular leaves that out (angular.json):
 * one name from its index would bring all that any page uses of it into the main file.
 * To see which modules a screen loads, they can stay apart, in files called after them.
 */
export async function packScripts(folder: string, isApart: boolean): Promise<Scripts> {
  const statistics = join(folder, 'browser-stats.json');
  const { outputs } = JSON.parse(await readFile(statistics, 'utf8')) as { outputs: Outputs };
  const homeFiles = filesFor(['app/main.ts', ...(isApart ? [] : homeModules)], outputs);
  const [formerMain] = homeFiles;
  const screensWithOdds = isApart ? [] : oddsScreens;
  const filesOfScreens = screensWithOdds.map(({ modules }) => filesFor(modules, outputs));
  const screensOf = (path: string): Screen[] =>
    screensWithOdds.filter((_, place) => filesOfScreens[place].has(basename(path)));

  await using bundle = await rolldown({
    input: { main: join(folder, formerMain) },
    preserveEntrySignatures: 'allow-extension',
    // The package promises this itself, but its index is seen through only when it is said here.
    treeshake: { moduleSideEffects: (path) => !/@ionic[\\/]core/.test(path) },
    plugins: [shorten],
  });
  const { output } = await bundle.write({
    dir: folder,
    entryFileNames: 'main-[hash].js',
    chunkFileNames: ({ facadeModuleId }) => {
      const module = isApart && facadeModuleId && outputs[basename(facadeModuleId)]?.entryPoint;
      return module ? module.replace(/ts$/, 'js') : 'chunk-[hash].js';
    },
    minify: false,
    codeSplitting: {
      groups: [
        {
          debugName: 'main',
          name: (path, modules) =>
            homeFiles.has(basename(path)) ||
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

  const replaced = Object.keys(outputs).filter((name) => name.endsWith('.js'));
  await Promise.all(
    [statistics, ...replaced.map((name) => join(folder, name))].map((path) => rm(path)),
  );
  const screens = screensWithOdds.map((screen) => ({
    ...screen,
    files: chunksFor((path) => screensOf(path).includes(screen), chunks)
      .filter((chunk) => chunk !== main)
      .map(({ fileName }) => fileName),
  }));
  return { formerMain, main: main.fileName, screens };
}
