import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { format, resolveConfig } from 'prettier';
import ts from 'typescript';
import { readEntries, writeOpenApi } from './open-api.ts';
import { writePage, writeSymbols, writeTerminalPage } from './page.ts';
import { writeSettings } from './settings-page.ts';
import { readMessageKinds, writeSocketApi } from './socket-api.ts';

const root = join(import.meta.dirname, '../..');
const sandbox = join(root, 'sandbox');

/** A file of the contract as it is, and as it should be according to the code. */
export interface ContractFile {
  path: string;
  current: string;
  wanted: string;
}

export async function compareContract(): Promise<ContractFile[]> {
  const program = readSandbox();
  const entries = readEntries(program);
  const kinds = readMessageKinds(program);
  const read = (path: string) => ts.sys.readFile(join(root, path)) ?? '';
  const page = 'docs/back-end.md';
  const terminalPage = 'docs/terminal.md';
  const settings = 'docs/settings.md';
  const firstAnswers = 'docs/first-answers.md';
  const wanted = {
    'docs/openapi.json': JSON.stringify(writeOpenApi(program, entries)),
    'docs/socket.json': JSON.stringify(writeSocketApi(program, kinds)),
    [page]: writePage(read(page), entries, kinds),
    [terminalPage]: writeTerminalPage(
      read(terminalPage),
      read('app/shared/kiosk/terminal-messages.ts'),
    ),
    [settings]: writeSettings(read(settings), program),
    [firstAnswers]: writeSymbols(read(firstAnswers), read('app/styles/icons.css')),
  };
  const style = await resolveConfig(join(root, page));
  return Promise.all(
    Object.entries(wanted).map(async ([path, text]) => ({
      path,
      current: read(path),
      wanted: await format(text, { ...style, filepath: path }),
    })),
  );
}

function readSandbox(): ts.Program {
  const { config } = ts.readConfigFile(join(sandbox, 'tsconfig.json'), ts.sys.readFile) as {
    config: object;
  };
  const { options } = ts.parseJsonConfigFileContent(config, ts.sys, sandbox);
  return ts.createProgram([join(sandbox, 'main.ts')], options);
}

if (import.meta.main) {
  for (const { path, wanted } of await compareContract()) writeFileSync(join(root, path), wanted);
}
