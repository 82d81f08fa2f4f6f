import { readdir, readFile, stat, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress } from 'node:zlib';

const folder = join(import.meta.dirname, '../dist');
const compress = promisify(brotliCompress);

/** Packs the built client as tightly as can be, once for all visitors: "x.js" gets an "x.js.br". */
async function pack(name: string): Promise<void> {
  const path = join(folder, name);
  if ((await stat(path)).size > 1000)
    await writeFile(`${path}.br`, await compress(await readFile(path)));
}

const names = await readdir(folder, { recursive: true });
await Promise.all(names.filter((name) => /\.(css|js|json|svg)$/.test(name)).map(pack));
