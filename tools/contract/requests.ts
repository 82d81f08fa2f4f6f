import ts from 'typescript';

type Need = 'always' | 'sometimes' | 'never';

interface QueryPart {
  /** Of a "mark" only the presence counts. */
  form: 'text' | 'number' | 'mark';
  /** Empty when the code does not say it. */
  purpose: string;
}

/** What the code of an address reads from a request. */
export interface RequestFacts {
  /** By their names in the query. */
  query: Map<string, QueryPart>;
  /** The lists that a part of the path can name, each with its comment. */
  choices: Map<string, Map<string, string>>;
  session: Need;
  movementId: Need;
  readsBody: boolean;
}

/** Literals that stand for the parameters of a function in one call of it, such as the name of a query's part. */
type Given = ReadonlyMap<ts.Symbol, ts.StringLiteral>;

/** Follows a handler through all functions that get the request or a part of it. */
export class RequestReader {
  private readonly checker: ts.TypeChecker;
  private facts = noFacts();
  private readonly open = new Set<ts.Node>();

  constructor(checker: ts.TypeChecker) {
    this.checker = checker;
  }

  read(handler: ts.Expression): RequestFacts {
    this.facts = noFacts();
    this.enter(ts.isIdentifier(handler) ? this.functionOf(handler) : handler, new Map(), true);
    return this.facts;
  }

  private enter(code: ts.Node | undefined, given: Given, isSure: boolean): void {
    if (!code || this.open.has(code)) return;
    this.open.add(code);
    this.visit(code, given, isSure);
    this.open.delete(code);
  }

  private visit(node: ts.Node, given: Given, isSure: boolean): void {
    if (ts.isCallExpression(node)) this.visitCall(node, given, isSure);
    else if (this.isBody(node)) this.facts.readsBody = true;
    ts.forEachChild(node, (child) => this.visit(child, given, isSure && !isConditional(child)));
  }

  private visitCall(call: ts.CallExpression, given: Given, isSure: boolean): void {
    const declaration = this.checker.getResolvedSignature(call)?.declaration;
    const { expression, arguments: passed } = call;
    if (expression.getText() === 'movementId') return this.add('movementId', isSure);
    if (ts.isPropertyAccessExpression(expression)) {
      const owner = this.checker.getTypeAtLocation(expression.expression).symbol?.name;
      const method = expression.name.text;
      if (owner === 'Players' && method === 'caller') return this.add('session', isSure);
      if (owner === 'URLSearchParams') return this.addQuery(call, method, given);
    }
    this.addChoices(passed);
    if (!passed.some((value) => this.isRequest(value))) return;
    const code = declaration && 'body' in declaration ? declaration : undefined;
    if (code?.getSourceFile().fileName.includes('/sandbox/')) {
      this.enter(code, this.textsFor(code, passed, given), isSure);
    }
  }

  private add(need: 'session' | 'movementId', isSure: boolean): void {
    if (isSure) this.facts[need] = 'always';
    else if (this.facts[need] === 'never') this.facts[need] = 'sometimes';
  }

  private addQuery(call: ts.CallExpression, method: string, given: Given): void {
    const word = this.literalOf(call.arguments[0], given);
    if (!word) throw new Error(`Nobody can tell what "${call.getText()}" reads`);
    // With a value for requests that do not name it: "Number(query.get('since') ?? 0)".
    const user = ts.isBinaryExpression(call.parent) ? call.parent.parent : call.parent;
    const isNumber = ts.isCallExpression(user) && user.expression.getText() === 'Number';
    const form = method === 'has' ? 'mark' : isNumber ? 'number' : 'text';
    const known = this.facts.query.get(word.text);
    this.facts.query.set(word.text, {
      form: !known || known.form === 'mark' ? form : known.form,
      purpose: known?.purpose || purposeOf(word),
    });
  }

  /** A table and a part of the path that chooses from it: `known(trees, params['tree'])`. */
  private addChoices(passed: readonly ts.Expression[]): void {
    const part = passed.map((value) => this.partOfPath(value)).find((name) => name !== undefined);
    const table = passed.map((value) => this.tableOf(value)).find((found) => found !== undefined);
    if (!part || !table) return;
    const names = table.properties.flatMap((entry): [string, string][] => {
      const { name } = entry;
      const isWord = name && (ts.isIdentifier(name) || ts.isStringLiteral(name));
      return isWord ? [[name.text, commentAbove(entry)]] : [];
    });
    this.facts.choices.set(part, new Map(names));
    this.enter(table, new Map(), false);
  }

  private partOfPath(value: ts.Expression): string | undefined {
    if (ts.isElementAccessExpression(value) && /\bparams$/.test(value.expression.getText())) {
      return ts.isStringLiteral(value.argumentExpression)
        ? value.argumentExpression.text
        : undefined;
    }
    const declaration = ts.isIdentifier(value) ? this.declarationOf(value) : undefined;
    const source = declaration && ts.isBindingElement(declaration) && declaration.parent.parent;
    const isPart =
      source &&
      ts.isVariableDeclaration(source) &&
      /\bparams$/.test(source.initializer?.getText() ?? '');
    return isPart ? value.getText() : undefined;
  }

  private tableOf(value: ts.Expression): ts.ObjectLiteralExpression | undefined {
    const declaration = ts.isIdentifier(value) ? this.declarationOf(value) : undefined;
    const table = declaration && ts.isVariableDeclaration(declaration) && declaration.initializer;
    return table && ts.isObjectLiteralExpression(table) ? table : undefined;
  }

  private textsFor(
    code: ts.FunctionLikeDeclaration,
    passed: readonly ts.Expression[],
    given: Given,
  ): Given {
    const texts = code.parameters.flatMap((parameter, place): [ts.Symbol, ts.StringLiteral][] => {
      const symbol = this.checker.getSymbolAtLocation(parameter.name);
      const text = this.literalOf(passed[place], given);
      return symbol && text ? [[symbol, text]] : [];
    });
    return new Map(texts);
  }

  private literalOf(value: ts.Expression | undefined, given: Given): ts.StringLiteral | undefined {
    if (!value) return undefined;
    if (ts.isStringLiteral(value)) return value;
    const symbol = this.checker.getSymbolAtLocation(value);
    return symbol && given.get(symbol);
  }

  private isRequest(value: ts.Expression): boolean {
    const type = this.checker.getTypeAtLocation(value);
    return (
      type.symbol?.name === 'URLSearchParams' ||
      Boolean(type.getProperty('headers') ?? type.getProperty('query'))
    );
  }

  /** `call.body`, or `body` taken out of the call. */
  private isBody(node: ts.Node): boolean {
    const source =
      ts.isPropertyAccessExpression(node) && node.name.text === 'body'
        ? node.expression
        : ts.isBindingElement(node) && (node.propertyName ?? node.name).getText() === 'body'
          ? node.parent
          : undefined;
    return source !== undefined && this.checker.getTypeAtLocation(source).symbol?.name === 'Call';
  }

  private functionOf(name: ts.Identifier): ts.Node | undefined {
    const declaration = this.declarationOf(name);
    return declaration && ts.isVariableDeclaration(declaration)
      ? declaration.initializer
      : declaration;
  }

  private declarationOf(name: ts.Identifier): ts.Declaration | undefined {
    const symbol = this.checker.getSymbolAtLocation(name);
    const isImported = symbol && symbol.flags & ts.SymbolFlags.Alias;
    return (isImported ? this.checker.getAliasedSymbol(symbol) : symbol)?.declarations?.[0];
  }
}

const noFacts = (): RequestFacts => ({
  query: new Map(),
  choices: new Map(),
  session: 'never',
  movementId: 'never',
  readsBody: false,
});

/** Whether this part of the code runs only for some requests. */
function isConditional(node: ts.Node): boolean {
  const { parent } = node;
  if (ts.isConditionalExpression(parent)) return node !== parent.condition;
  if (ts.isIfStatement(parent)) return node !== parent.expression;
  const {
    AmpersandAmpersandToken: and,
    BarBarToken: or,
    QuestionQuestionToken: other,
  } = ts.SyntaxKind;
  return (
    ts.isBinaryExpression(parent) &&
    [and, or, other].includes(parent.operatorToken.kind) &&
    node === parent.right
  );
}

/** The comment above the statement in which a name of the query stands. */
function purposeOf(name: ts.Node): string {
  const statement = ts.findAncestor(name, (node) =>
    ts.isFunctionLike(node) ? 'quit' : ts.isStatement(node),
  );
  return statement ? commentAbove(statement) : '';
}

/** Empty when there is none. */
function commentAbove(node: ts.Node): string {
  const [comment] = ts.getJSDocCommentsAndTags(node).filter(ts.isJSDoc);
  return (ts.getTextOfJSDocComment(comment?.comment) ?? '').replace(/\s+/g, ' ');
}
