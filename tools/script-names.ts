import { createHash } from 'node:crypto';
import type { OutputChunk, RenderedChunk } from 'rolldown';

const letters = 'abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ';

/** Of some hundred names, only a few begin with the same two letters. */
const shortest = 2;

/** Gives each name a short one, which hardly ever depends on the others. */
export function shorten(names: string[]): Map<string, string> {
  const taken = new Set<string>();
  return new Map(
    [...new Set(names)].sort().map((name) => {
      const hash = createHash('sha256').update(name).digest();
      const word = [...hash].map((byte) => letters[byte % letters.length]).join('');
      let length = shortest;
      while (taken.has(word.slice(0, length))) length++;
      taken.add(word.slice(0, length));
      return [name, word.slice(0, length)];
    }),
  );
}

/** The bundler exports a whole module under such a name when an `import()` leads to one among others. */
const isModule = (name: string): boolean => name.endsWith('_exports');

/** What others import from a script. */
interface Names {
  script: string;
  /** Without those that are read after an `import()`, which keep their names. */
  exports: Map<string, string>;
}

/**
 * Scripts import one another by short names, and the page's import map leads from these to the files. A file is
 * named after its content. With the names of other files in it, it would be a new one whenever one of those is,
 * and one changed line would rename nearly all.
 *
 * The names of what they import come from those in the source as well. The bundler would number them, and each
 * new one would change the next.
 *
 * `keyOf` tells what a script is known by. It must stay the same while the script's content changes.
 */
export class ScriptNames {
  private readonly keyOf: (chunk: RenderedChunk) => string;
  /** By the file name that each script has while its content is not known yet. */
  private names: Map<string, Names> | undefined;

  constructor(keyOf: (chunk: RenderedChunk) => string) {
    this.keyOf = keyOf;
  }

  /** Writes these names into a script, in place of the bundler's own. */
  rename(code: string, fileName: string, chunks: RenderedChunk[]): string {
    const names = (this.names ??= this.choose(chunks));
    const nameIn = (file: string, name: string) => names.get(file)?.exports.get(name) ?? name;
    return code
      .replace(/^import \{ (.*) \} from "\.\/(.*)";$/gm, (_, list: string, file: string) => {
        const parts = eachOf(list, (name, local = name) => `${nameIn(file, name)} as ${local}`);
        return `import { ${parts.join(', ')} } from "./${file}";`;
      })
      .replace(/^export \{ (.*) \};$/gm, (_, list: string) => {
        const write = (local: string, name = local) => `${local} as ${nameIn(fileName, name)}`;
        // In the order of these names, some hundred of them compress better.
        const parts = eachOf(list, write).sort(byLastName);
        return `export { ${parts.join(', ')} };`;
      })
      .replace(/"\.\/([^"\n]+)"/g, (text, file: string) => {
        const name = names.get(file);
        // The source maps count the letters of a line, so what follows stays in its place.
        return name ? `"${name.script}"`.padEnd(text.length) : text;
      });
  }

  /** The addresses of these scripts, as the import map lists them. */
  addressesOf(chunks: OutputChunk[]): Record<string, string> {
    return Object.fromEntries(
      chunks.map(({ preliminaryFileName, fileName }) => [
        this.names!.get(preliminaryFileName)!.script,
        `./${fileName}`,
      ]),
    );
  }

  private choose(chunks: RenderedChunk[]): Map<string, Names> {
    const scripts = shorten(chunks.map(this.keyOf));
    if (scripts.size < chunks.length) throw new Error('Two scripts are known by the same key');
    return new Map(
      chunks.map((chunk) => [
        chunk.fileName,
        {
          script: scripts.get(this.keyOf(chunk))!,
          exports: shorten(
            chunk.isDynamicEntry ? [] : chunk.exports.filter((name) => !isModule(name)),
          ),
        },
      ]),
    );
  }
}

const lastName = (part: string): string => part.split(' as ')[1];
const byLastName = (a: string, b: string): number => (lastName(a) < lastName(b) ? -1 : 1);

/** Writes each part of a list such as "first, second as other" anew. */
const eachOf = (list: string, write: (first: string, second?: string) => string): string[] =>
  list.split(', ').map((part) => {
    const [first, second] = part.split(' as ');
    return write(first, second);
  });
