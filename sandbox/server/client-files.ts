import { readFile, readdir } from 'node:fs/promises';
import { extname, join, relative, sep } from 'node:path';

const types: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.txt': 'text/plain; charset=utf-8',
  '.webmanifest': 'application/manifest+json',
  '.woff2': 'font/woff2',
};

/** The text in the built page that is replaced by the nonce. */
const noncePlace = 'CSP_NONCE';

export interface ClientFile {
  type: string;
  data: Buffer;
  /** The content as the build has compressed it; null when it has not. */
  packed: Buffer | null;
  /** The name contains a hash of the content, so browsers may keep the file for ever. */
  unchanging: boolean;
}

/**
 * The files of the built client. They are listed once and found by name, so no address can
 * lead out of the folder.
 */
export class ClientFiles {
  private readonly folder: string;
  private readonly names: Set<string>;
  /** Files that never change are read once: a page needs dozens of them. */
  private readonly known = new Map<string, ClientFile>();

  private constructor(folder: string, names: Set<string>) {
    this.folder = folder;
    this.names = names;
  }

  static async open(folder: string): Promise<ClientFiles> {
    const entries = await readdir(folder, { recursive: true, withFileTypes: true }).catch(() => []);
    const names = entries
      .filter((entry) => entry.isFile())
      .map((entry) => relative(folder, join(entry.parentPath, entry.name)).replaceAll(sep, '/'));
    return new ClientFiles(folder, new Set(names));
  }

  /** The file behind a path, or null. */
  async find(path: string): Promise<ClientFile | null> {
    const name = path.slice(1);
    if (!this.names.has(name) || name === 'index.html') return null;
    const known = this.known.get(name);
    if (known) return known;
    const file = {
      type: types[extname(name)] ?? 'application/octet-stream',
      data: await readFile(join(this.folder, name)),
      packed: this.names.has(`${name}.br`) ? await readFile(join(this.folder, `${name}.br`)) : null,
      unchanging: !name.startsWith('assets/') && /-[A-Z0-9_-]{8}\.\w+$/i.test(name),
    };
    if (file.unchanging) this.known.set(name, file);
    return file;
  }

  /** The page itself, with a nonce for the styles that the client adds. */
  async page(nonce: string): Promise<string | null> {
    if (!this.names.has('index.html')) return null;
    const html = await readFile(join(this.folder, 'index.html'), 'utf8');
    return html.replaceAll(noncePlace, nonce);
  }
}
