import { analyze, type Variable } from 'eslint-scope';
import { parseSync } from 'rolldown/utils';

type Program = ReturnType<typeof parseSync>['program'];
type Statement = Program['body'][number];
type Value = Extract<Statement, { type: 'VariableDeclaration' }>['declarations'][number]['init'];

interface Range {
  start: number;
  end: number;
}

/** What a module declares, such as one function, or a statement that declares nothing. */
export interface Part extends Range {
  /** It only makes a function, a class or a fixed value, so it may also run later. */
  canWait: boolean;
  /** What it uses of its own module. */
  needs: Set<Part>;
  /** What it uses of other modules, by its names in this one. */
  imports: Set<string>;
}

/** A name of this module, or of the one that it comes `from`. */
export interface Source {
  from?: string;
  name: string;
}

export interface ModuleParts {
  statements: (Range & { kind: string; parts: Part[] })[];
  /** By their names. */
  parts: Map<string, Part>;
  imports: Map<string, Source>;
  exports: Map<string, Source>;
  /** The modules that always run before this one. */
  before: string[];
  /** The modules that it loads with `import()`. */
  onDemand: string[];
}

/** Angular puts some classes into a function that runs at once. */
function isFixed(value: Value): boolean {
  if (value?.type !== 'CallExpression') return !value || /Function|Class|^Literal/.test(value.type);
  const { callee } = value;
  return (
    callee.type === 'ArrowFunctionExpression' &&
    callee.body.type === 'BlockStatement' &&
    callee.body.body.some(({ type }) => type === 'ClassDeclaration')
  );
}

function partsOf(statement: Statement, isPure: boolean): Part[] {
  const part = ({ start, end }: Range, canWait: boolean): Part => {
    return { start, end, canWait, needs: new Set(), imports: new Set() };
  };
  if (/^(Import|Export)/.test(statement.type)) return [];
  if (statement.type === 'VariableDeclaration') {
    return statement.declarations.map((value) => part(value, isPure || isFixed(value.init)));
  }
  return [part(statement, /^(Function|Class)Declaration$/.test(statement.type))];
}

/** Finds out which part uses which. */
function connect({ statements, parts }: ModuleParts, program: Program): void {
  const inOrder = statements.flatMap((statement) => statement.parts);
  const partAt = (node: object): Part | undefined => {
    const { start } = node as Range;
    let first = 0;
    for (let last = inOrder.length; first < last;) {
      const middle = (first + last) >> 1;
      if (inOrder[middle].end <= start) first = middle + 1;
      else last = middle;
    }
    return inOrder[first]?.start <= start ? inOrder[first] : undefined;
  };
  const scopes = analyze(program as never, { ecmaVersion: 2022, sourceType: 'module' });
  const variables: Variable[] = scopes.globalScope!.childScopes[0].variables;
  for (const { name, defs, references } of variables) {
    const declared = partAt(defs[0].name);
    if (declared) parts.set(name, declared);
    for (const reference of references) {
      const user = partAt(reference.identifier);
      if (!declared) user?.imports.add(name);
      else if (user) {
        user.needs.add(declared);
        // Only its own module can change a variable.
        if (reference.isWrite()) declared.needs.add(user);
      }
    }
  }
}

/** Takes a module apart. `isPure` says that nothing happens when it runs, whatever its code looks like. */
export function readParts(code: string, isPure: boolean): ModuleParts {
  const options = { range: true, preserveParens: false };
  const { program, module } = parseSync('module.js', code, options);
  const parts: ModuleParts = {
    statements: program.body
      .filter(({ type }) => type !== 'ImportDeclaration')
      .map((statement) => ({
        start: statement.start,
        end: statement.end,
        kind: statement.type === 'VariableDeclaration' ? statement.kind : '',
        parts: partsOf(statement, isPure),
      })),
    parts: new Map(),
    imports: new Map(
      module.staticImports.flatMap(({ moduleRequest, entries }) =>
        entries.map(({ localName, importName }) => [
          localName.value,
          { from: moduleRequest.value, name: importName.name ?? '*' },
        ]),
      ),
    ),
    exports: new Map(
      module.staticExports.flatMap(({ entries }) =>
        entries.map(({ moduleRequest, exportName, importName, localName }) => [
          exportName.name!,
          { from: moduleRequest?.value, name: (importName.name ?? localName.name)! },
        ]),
      ),
    ),
    before: module.staticImports.map(({ moduleRequest }) => moduleRequest.value),
    onDemand: module.dynamicImports.map(({ moduleRequest: { start, end } }) =>
      code.slice(start + 1, end - 1),
    ),
  };
  connect(parts, program);
  return parts;
}
