import { readFile } from 'node:fs/promises';
import { basename, join } from 'node:path';
import type { Plugin } from 'rolldown';

export const isKit = (path: string): boolean => /@ionic[\\/]core/.test(path);

/** Private code of the kit that the build replaces. An update of the kit may change it, and the build fails then. */
const replacements = [
  {
    // The client switches off the kit's gesture for going back, but the kit would load its code at every start.
    part: /^[^]*export\{\w+ as createSwipeBackGesture\}[^]*$/,
    by: 'const create=()=>({enable(){},destroy(){}});export{create as createSwipeBackGesture};',
  },
  {
    // Parts of the kit load the code of their gesture when they are drawn. Lost then, it would leave the side menu
    // without its swipe until a reload. So it comes together with the part, which the client requests until it arrives.
    part: /^([^]*)\(await import\(("[^"]+")\)\)\.createGesture\(/,
    by: 'import{createGesture}from$2;$1createGesture(',
  },
];

/**
 * Reads what the client is bundled from: Angular's files, by their lasting names, and those of the kit. With the
 * maps of Angular's files, those of the new ones lead to the sources.
 */
export function readModules(folder: string, names: Map<string, string>): Plugin {
  const files = new Map([...names].map(([file, name]) => [join(folder, name), join(folder, file)]));
  const missing = new Set(replacements);
  const replaceParts = (code: string): string => {
    const found = replacements.filter(({ part }) => part.test(code));
    for (const replacement of found) missing.delete(replacement);
    return found.reduce((text, { part, by }) => text.replace(part, by), code);
  };
  return {
    name: 'read-modules',
    resolveId: (path) => {
      const file = join(folder, names.get(basename(path)) ?? basename(path));
      return files.has(file) ? file : null;
    },
    load: async (path) => {
      if (isKit(path)) return replaceParts(await readFile(path, 'utf8'));
      const file = files.get(path);
      if (!file) return null;
      const map = await readFile(`${file}.map`, 'utf8').catch(() => undefined);
      return { code: await readFile(file, 'utf8'), map };
    },
    buildEnd: (error) => {
      if (error || missing.size === 0) return;
      const parts = [...missing].map(({ part }) => String(part));
      throw new Error(`The kit has changed: none of its files matches ${parts.join(' or ')}`);
    },
  };
}
