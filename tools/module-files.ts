import { readFileSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { basename, dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import type { Plugin } from 'rolldown';
import { ModuleSplitter } from './split-modules.ts';

export const isKit = (path: string): boolean => /@ionic[\\/]core/.test(path);

/** The client switches off the kit's gesture for going back, but the kit would load its code at every start. */
const gesture = /export\{\w+ as createSwipeBackGesture\}/;
const noGesture =
  'const create=()=>({enable(){},destroy(){}});export{create as createSwipeBackGesture};';

/**
 * Parts of the kit load the code of their gesture when they are drawn. Lost then, it would leave the side menu
 * without its swipe until a reload. So it comes together with the part, which the client requests until it arrives.
 */
const withItsGesture = (code: string): string =>
  code.replace(
    /^([^]*)\(await import\(("[^"]+")\)\)\.createGesture\(/,
    'import{createGesture}from$2;$1createGesture(',
  );

/**
 * What the client is bundled from: Angular's files, by their lasting names, and those of the kit. The two halves of
 * a module have its path with "?early" and "?late".
 */
export class ModuleFiles {
  private readonly folder: string;
  private readonly names: Map<string, string>;
  private readonly files: Map<string, string>;
  private isGestureReplaced = false;

  readonly splitter = new ModuleSplitter({
    read: (path) => this.read(path),
    resolve: (name, importer) => this.resolve(name, importer),
    isKit,
  });

  constructor(folder: string, names: Map<string, string>) {
    this.folder = folder;
    this.names = names;
    const places = [...names].map(
      ([file, name]) => [join(folder, name), join(folder, file)] as const,
    );
    this.files = new Map(places);
  }

  earlyPath(path: string): string {
    return this.splitter.split(path) ? `${path}?early` : path;
  }

  /** With the maps of Angular's files, those of the new ones lead to the sources. */
  plugin(): Plugin {
    return {
      name: 'module-files',
      resolveId: (name, importer = '') => this.resolve(name, importer),
      load: async (id) => {
        const [path, half] = id.split('?');
        if (!this.files.has(path) && !isKit(path)) return null;
        const halves = this.splitter.split(path);
        if (halves && !half) {
          const names = [`${path}?early`, `${path}?late`].map((name) => JSON.stringify(name));
          return names.map((name) => `export*from${name};`).join('');
        }
        const code = halves ? halves[half as keyof typeof halves] : this.read(path);
        const map = await readFile(`${this.files.get(path)}.map`, 'utf8').catch(() => undefined);
        return { code, map };
      },
      buildEnd: (error) => {
        if (error || this.isGestureReplaced) return;
        throw new Error(`No file of the kit matches ${gesture}, so its gesture is not left out`);
      },
    };
  }

  private read(path: string): string {
    const code = readFileSync(this.files.get(path) ?? path, 'utf8');
    if (!gesture.test(code)) return isKit(path) ? withItsGesture(code) : code;
    this.isGestureReplaced = true;
    return noGesture;
  }

  private resolve(name: string, importer: string): string | undefined {
    if (/\?(early|late)$/.test(name)) return name;
    const file = join(this.folder, this.names.get(basename(name)) ?? basename(name));
    if (this.files.has(file)) return file;
    if (isKit(name)) return fileURLToPath(import.meta.resolve(name));
    return isKit(importer) ? join(dirname(importer), name) : undefined;
  }
}
