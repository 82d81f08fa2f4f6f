import { basename, dirname } from 'node:path';
import ts from 'typescript';

/** An address as the code of the sandbox operator adds it. */
export interface Address {
  method: 'get' | 'post';
  /** With ":name" for its changing parts. */
  path: string;
  /** The folder of the sandbox in which it lies. */
  area: string;
  /** The comment above it. */
  purpose: string;
  /** The record that the client sends. */
  request: ts.Type | undefined;
  answer: ts.Type;
  handler: ts.Expression;
}

/** The addresses that the sandbox serves to the client. Its controls, desks and pages are no part of the contract. */
export function findAddresses(program: ts.Program): Address[] {
  const checker = program.getTypeChecker();
  const found: Address[] = [];
  const visit = (node: ts.Node): void => {
    if (ts.isCallExpression(node)) found.push(...readAddresses(node, checker));
    ts.forEachChild(node, visit);
  };
  for (const file of program.getSourceFiles()) if (file.fileName.includes('/sandbox/')) visit(file);
  return found.sort((one, other) => one.path.localeCompare(other.path, 'en'));
}

function readAddresses(call: ts.CallExpression, checker: ts.TypeChecker): Address[] {
  const { expression, arguments: given, typeArguments } = call;
  if (!ts.isPropertyAccessExpression(expression) || given.length < 2) return [];
  const method = expression.name.text;
  if (method !== 'get' && method !== 'post') return [];
  const isApi = checker.getTypeAtLocation(expression.expression).symbol?.name === 'Api';
  if (!isApi || expression.expression.getText() === 'outside') return [];

  const [path, handler] = given;
  const answer = answerOf(handler, checker);
  // Pages and downloads: the client finds their addresses in the configuration.
  const isPage = answer.symbol?.name === 'Content' && !path.getText().includes('/ovix/img/');
  const paths = spell(path, checker).filter((one) => one.startsWith('/ovix/') && !isPage);
  if (paths.length === 0) return [];
  const request = typeArguments && checker.getTypeFromTypeNode(typeArguments[0]);
  const area = basename(dirname(call.getSourceFile().fileName));
  const purpose = purposeOf(call);
  return paths.map((one) => ({ method, path: one, area, purpose, request, answer, handler }));
}

function answerOf(handler: ts.Expression, checker: ts.TypeChecker): ts.Type {
  const [signature] = checker.getTypeAtLocation(handler).getCallSignatures();
  const answer = signature.getReturnType();
  return checker.getAwaitedType(answer) ?? answer;
}

/** The texts that an expression can stand for. */
function spell(expression: ts.Expression, checker: ts.TypeChecker): string[] {
  if (ts.isTemplateExpression(expression)) {
    return expression.templateSpans.reduce(
      (beginnings, span) =>
        beginnings.flatMap((beginning) =>
          spell(span.expression, checker).map((word) => beginning + word + span.literal.text),
        ),
      [expression.head.text],
    );
  }
  const type = checker.getTypeAtLocation(expression);
  return (type.isUnion() ? type.types : [type]).map((one) => {
    if (one.isStringLiteral()) return one.value;
    throw new Error(`Nobody can tell for which addresses "${expression.getText()}" stands`);
  });
}

function purposeOf(call: ts.CallExpression): string {
  const file = call.getSourceFile();
  const [comment] = ts.getJSDocCommentsAndTags(call.parent).filter(ts.isJSDoc);
  const purpose = ts.getTextOfJSDocComment(comment?.comment);
  if (purpose) return purpose.replace(/\s+/g, ' ');
  const { line } = file.getLineAndCharacterOfPosition(call.getStart());
  throw new Error(
    `${file.fileName}:${line + 1} needs a comment that tells what the address is for`,
  );
}
