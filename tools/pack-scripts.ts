import { readFile, rm } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { minify } from '@swc/core';
import { rolldown, type Plugin } from 'rolldown';

/** The frames of the home page and of the offer. Every visit loads them, so they join the main file. */
const start = [
  'app/main.ts',
  'app/shell/layouts/landing-layout.component.ts',
  'app/shell/coming-soon/coming-soon-page.component.ts',
  'app/shell/layouts/offer-layout.component.ts',
];

const sportChips = 'app/prematch/pages/sport-chips/sports-slide-filter.component.ts';
const sportPage = 'app/prematch/pages/offer/offer.component.ts';

/**
 * What else the first odds of a visit wait for. Small files compress badly, so all that serves the
 * same of these screens becomes one file.
 */
const screens = {
  phoneOffer: [
    'app/prematch/pages/offer-highlighted/top-leagues-container.component.ts',
    sportChips,
  ],
  desktopOffer: ['app/prematch/pages/offer-highlighted/desktop-highlights.component.ts'],
  phoneSport: [sportPage, sportChips],
  phoneLeague: [
    sportPage,
    sportChips,
    'app/prematch/pages/league-offer/leagues-list-container.component.ts',
  ],
  desktopSport: [
    sportPage,
    'app/prematch/pages/offer-tree/offer-tree-desk.component.ts',
    'app/prematch/pages/match-lists/offer-landing-desk.component.ts',
  ],
};

type Outputs = Record<string, { entryPoint?: string; imports: { path: string; kind: string }[] }>;

export interface Scripts {
  /** The main file as Angular called it, and as it is called now. */
  formerMain: string;
  main: string;
  /** What the offer's first screen needs beside it on a phone. */
  phoneOffer: string[];
}

/** Angular's files that hold these modules, and all that they cannot start without. */
function filesFor(modules: string[], outputs: Outputs): Set<string> {
  const files = new Set<string>();
  for (const module of modules) {
    const entry = Object.keys(outputs).find((name) => outputs[name].entryPoint === module);
    if (!entry) throw new Error(`${module} is no file of its own: correct the list of this script`);
    files.add(entry);
  }
  for (const name of files) {
    for (const { path, kind } of outputs[name].imports) {
      if (kind === 'import-statement' && path in outputs) files.add(path);
    }
  }
  return files;
}

/** Angular shortens each module by itself. Once more over whole files takes another fifteenth off. */
const shorten: Plugin = {
  name: 'shorten',
  async renderChunk(script, { isEntry }) {
    const { code } = await minify(script, {
      module: true,
      ecma: 2022,
      compress: { passes: 2 },
      mangle: { toplevel: true },
    });
    // Chromium then compiles while it downloads, which takes a seventh off the work of the start.
    return isEntry ? `//# allFunctionsCalledOnLoad\n${code}` : code;
  },
};

/**
 * Bundles Angular's scripts anew, together with `@ionic/core`. Angular leaves that out (angular.json):
 * one name from its index would bring all that any page uses of it into the main file.
 */
export async function packScripts(folder: string): Promise<Scripts> {
  const statistics = join(folder, 'browser-stats.json');
  const { outputs } = JSON.parse(await readFile(statistics, 'utf8')) as { outputs: Outputs };
  const startFiles = filesFor(start, outputs);
  const [formerMain] = startFiles;
  const filesOfScreens = Object.entries(screens).map(([screen, modules]) => ({
    screen,
    files: filesFor(modules, outputs),
  }));
  const screensOf = (path: string): string[] =>
    filesOfScreens.filter(({ files }) => files.has(basename(path))).map(({ screen }) => screen);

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
    chunkFileNames: 'chunk-[hash].js',
    minify: false,
    codeSplitting: {
      groups: [
        { name: 'main', test: (path) => startFiles.has(basename(path)) },
        {
          debugName: 'screens',
          name: (path) => screensOf(path).join('-') || null,
          includeDependenciesRecursively: false,
        },
      ],
    },
  });
  const main = output.find((file) => file.type === 'chunk' && file.isEntry);
  if (!main) throw new Error('The new bundle has no main file');

  const replaced = Object.keys(outputs).filter((name) => name.endsWith('.js'));
  await Promise.all(
    [statistics, ...replaced.map((name) => join(folder, name))].map((path) => rm(path)),
  );
  return {
    formerMain,
    main: main.fileName,
    phoneOffer: output
      .filter(({ name }) => name?.includes('phoneOffer'))
      .map(({ fileName }) => fileName),
  };
}
