import { readParts, type ModuleParts, type Part, type Source } from './module-parts.ts';

interface Files {
  read: (path: string) => string;
  /** Leads to the file behind an import, or to nothing outside of the client. */
  resolve: (name: string, importer: string) => string | undefined;
  /** Whether a module belongs to the kit. */
  isKit: (path: string) => boolean;
}

interface Module extends ModuleParts {
  path: string;
  code: string;
  /** What the first screens need. */
  early: Set<Part>;
}

/** Smaller halves are not worth their place in another file. */
const leastSize = 500;

/** Keeps these parts and leaves the rest blank, because the source maps count lines and letters. */
function keep({ code, statements }: Module, kept: Set<Part>): string {
  let text = '';
  let position = 0;
  for (const { start, end, kind, parts } of statements) {
    const stay = parts.filter((part) => kept.has(part));
    const whole = code.slice(start, end);
    text += code.slice(position, start);
    if (stay.length === 0) text += whole.replace(/[^\n]/g, ' ');
    else if (stay.length === parts.length) text += whole;
    else text += `${kind} ${stay.map((part) => code.slice(part.start, part.end)).join()};`;
    position = end;
  }
  return text + code.slice(position);
}

/**
 * The libraries have more in each module than the first screens need, and bundlers put a module into one file
 * as a whole. So this cuts modules in two: an early half, and a late one that the first pages to need it load.
 */
export class ModuleSplitter {
  private readonly files: Files;
  private readonly modules = new Map<string, Module>();

  constructor(files: Files) {
    this.files = files;
  }

  /** The first screens run this module. */
  run(path: string): Module {
    const known = this.modules.get(path);
    if (known) return known;
    const code = this.files.read(path);
    const isKit = this.files.isKit(path);
    const module = { ...readParts(code, isKit), path, code, early: new Set<Part>() };
    this.modules.set(path, module);
    for (const part of module.statements.flatMap(({ parts }) => parts)) {
      if (!part.canWait) this.need(part, module);
    }
    // What the kit loads on demand, it loads at the start.
    for (const name of isKit ? module.onDemand : module.before) {
      const other = this.files.resolve(name, path);
      if (other && isKit) this.useAll(other);
      else if (other) this.run(other);
    }
    return module;
  }

  /** The first screens use all that this module exports. */
  useAll(path: string): void {
    const module = this.run(path);
    for (const source of module.exports.values()) this.use(source, module);
  }

  /** Returns nothing for a module that stays as it is. */
  split(path: string): { early: string; late: string } | undefined {
    const module = this.modules.get(path);
    if (!module) return undefined;
    const { parts, early, exports, statements } = module;
    const all = statements.flatMap((statement) => statement.parts);
    const late = new Set(all.filter((part) => !early.has(part)));
    const size = [...late].reduce((sum, { start, end }) => sum + end - start, 0);
    if (size < leastSize || [...exports.values()].some(({ from }) => from)) return undefined;
    const usedLate = new Set([...late].flatMap(({ needs }) => [...needs]));
    const shared = [...parts].filter(([, part]) => early.has(part) && usedLate.has(part));
    const exportsOf = (isLate: boolean): string[] =>
      [...exports]
        .filter(([, { name }]) => late.has(parts.get(name)!) === isLate)
        .map(([exported, { name }]) => `${name} as ${exported}`);
    const lent = shared.map(([name]) => `${name} as $${name}`);
    const taken = shared.map(([name]) => `$${name} as ${name}`);
    const earlyHalf = JSON.stringify(`${path}?early`);
    return {
      early: `${keep(module, early)}\nexport{${[...exportsOf(false), ...lent].join()}};`,
      late: `${keep(module, late)}\nexport{${exportsOf(true).join()}};import{${taken.join()}}from${earlyHalf};`,
    };
  }

  private use({ from, name }: Source, module: Module): void {
    const part = module.parts.get(name);
    if (part && !from) this.need(part, module);
    const source = from ? { from, name } : module.imports.get(name);
    const path = source && this.files.resolve(source.from!, module.path);
    if (!path) return;
    const other = this.run(path);
    const exported = other.exports.get(source.name);
    if (exported) this.use(exported, other);
    else this.useAll(path);
  }

  private need(part: Part, module: Module): void {
    if (module.early.has(part)) return;
    module.early.add(part);
    for (const other of part.needs) this.need(other, module);
    for (const name of part.imports) this.use({ name }, module);
  }
}
