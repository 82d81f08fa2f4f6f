import { existsSync, readFileSync } from 'node:fs';
import { SourceMap, type SourceMapPayload, type SourceOrigin } from 'node:module';
import { join } from 'node:path';
import { text } from 'node:stream/consumers';

/** Where the maps of the build lie in which the fault has happened. */
const folder = process.argv[2] ?? 'dist-maps';
const maps = new Map<string, SourceMap | undefined>();

function mapOf(script: string): SourceMap | undefined {
  if (!maps.has(script)) {
    const path = join(folder, `${script}.map`);
    const payload =
      existsSync(path) && (JSON.parse(readFileSync(path, 'utf8')) as SourceMapPayload);
    maps.set(script, payload ? new SourceMap(payload) : undefined);
  }
  return maps.get(script);
}

/** The place in the source for one in a built script, which stays as it is when no map knows it. */
function placeInSource(place: string, script: string, line: string, column: string): string {
  const origin: Partial<SourceOrigin> =
    mapOf(script)?.findOrigin(Number(line), Number(column)) ?? {};
  const { fileName, lineNumber, columnNumber } = origin;
  return fileName === undefined
    ? place
    : `${fileName.replace(/^(\.\.\/)+/, '')}:${lineNumber}:${columnNumber}`;
}

// A stack copied out of a report in JSON has "\n" in place of its line ends.
const stack = (await text(process.stdin)).replaceAll('\\n', '\n');
console.log(stack.replace(/(?:https?:[^\s()]*\/)?([\w-]+\.js):(\d+):(\d+)/g, placeInSource));
