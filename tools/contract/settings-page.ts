import ts from 'typescript';
import { whenMissing } from '../../app/platform/base/configuration/settings.ts';
import { replaceSection } from './page.ts';

/** The types of the settings that are on or off. */
const switches: Partial<Record<string, string>> = {
  Flag: 'flag',
  Switch: 'switch',
  AnyText: 'any text',
  NotFalse: 'not "false"',
  One: 'one',
};
const kinds: Partial<Record<string, string>> = {
  ...switches,
  Quantity: 'number',
  string: 'text',
  List: 'list',
  'string[]': 'list',
};
const standards: Partial<Record<string, string | number | boolean>> = whenMissing;

/** The page with new tables, one for each subject of the table of settings. */
export function writeSettings(page: string, program: ts.Program): string {
  const table = program
    .getSourceFiles()
    .find(({ fileName }) => fileName.endsWith('/configuration/settings-table.ts'));
  if (!table) throw new Error('The table of settings has gone');
  const subjects = table.statements.filter(ts.isInterfaceDeclaration).map((subject) => {
    const rows = subject.members.flatMap(writePart);
    const head =
      '| setting | part | kind | what it does | when missing |\n| --- | --- | --- | --- | --- |';
    return `### ${commentOf(subject)}\n\n${head}\n${rows.join('\n')}`;
  });
  return replaceSection(page, subjects.join('\n\n'));
}

function writePart(part: ts.TypeElement): string[] {
  if (!ts.isPropertySignature(part) || !part.type || !ts.isTypeLiteralNode(part.type)) {
    throw new Error(`"${part.getText()}" is no part of the configuration`);
  }
  const place = part.name.getText();
  return part.type.members.filter(ts.isPropertySignature).map((setting) => {
    const name = (setting.name as ts.Identifier | ts.StringLiteral).text;
    const type = setting.type!.getText();
    const kind = kinds[type] ?? 'record';
    return `| \`${name}\` | \`${place}\` | ${kind} | ${commentOf(setting)} | ${valueOf(setting, name, type)} |`;
  });
}

function valueOf(setting: ts.Node, name: string, type: string): string {
  const standard = standards[name];
  if (switches[type]) return standard === true ? 'on' : 'off';
  if (standard !== undefined) return `\`${String(standard)}\``;
  const [words] = ts.getJSDocTags(setting).filter(({ tagName }) => tagName.text === 'default');
  return words ? inOneLine(ts.getTextOfJSDocComment(words.comment)) : '–';
}

function commentOf(node: ts.Node): string {
  const [comment] = ts.getJSDocCommentsAndTags(node).filter(ts.isJSDoc);
  return inOneLine(ts.getTextOfJSDocComment(comment?.comment));
}

const inOneLine = (text = ''): string => text.replace(/\s*\n\s*/g, ' ').trim();
