import { randomBytes } from 'node:crypto';
import { appendFileSync, readFileSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import {
  createServer,
  request as ask,
  type IncomingMessage,
  type OutgoingHttpHeaders,
  type Server,
  type ServerResponse,
} from 'node:http';
import { extname, join } from 'node:path';
import type { Duplex } from 'node:stream';

interface Directive {
  name: string;
  values: string[];
  body: Directive[];
}

/** These matter only to nginx itself: names, certificates and compression on the way. */
const withoutEffect = [
  'listen',
  'server_name',
  'ssl_certificate',
  'ssl_certificate_key',
  'ssl_protocols',
  'gzip',
  'gzip_vary',
  'gzip_types',
  'error_log',
  'proxy_http_version',
];
const obeyed = [
  'upstream',
  'map',
  'log_format',
  'types',
  'server',
  'location',
  'include',
  'set',
  'root',
  'try_files',
  'return',
  'sub_filter',
  'sub_filter_once',
  'brotli_static',
  'add_header',
  'access_log',
  'client_max_body_size',
  'proxy_pass',
  'proxy_set_header',
  'proxy_pass_header',
];
const mimeTypes: Record<string, string> = {
  css: 'text/css',
  html: 'text/html',
  js: 'application/javascript',
  json: 'application/json',
  svg: 'image/svg+xml',
  woff2: 'font/woff2',
};

/** One request, with the directives that count for it and the variables that they have set. */
interface Visit {
  request: IncomingMessage;
  /** The directives of the server, and those of the location. */
  levels: Directive[][];
  variables: Map<string, string>;
}

/**
 * Serves by a configuration of nginx, for machines without nginx. It follows the few directives that the
 * configuration in `docs/` needs, by the rules of nginx, and refuses a file with any other.
 */
export class NginxStandIn {
  readonly server: Server;
  private readonly directives: Directive[];
  private readonly main: Directive[];
  private readonly types: Record<string, string>;

  constructor(text: string) {
    this.directives = parse(text);
    const isMain = ({ name, body }: Directive) =>
      name === 'server' && body.some((line) => line.name === 'listen' && line.values[0] === '443');
    this.main = this.directives.find(isMain)!.body;
    const own = this.directives.filter(({ name }) => name === 'types').flatMap(({ body }) => body);
    const added = own.flatMap(({ name, values }) => values.map((ending) => [ending, name]));
    this.types = { ...mimeTypes, ...(Object.fromEntries(added) as Record<string, string>) };
    this.server = createServer((request, response) => void this.answer(request, response));
    this.server.on('upgrade', (request: IncomingMessage, socket: Duplex) =>
      this.connect(request, socket),
    );
  }

  private async answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const visit = this.begin(request);
    response.on('finish', () => this.log(visit, response.statusCode));
    const [status, address] = last(visit, 'return')?.values ?? [];
    const backEnd = last(visit, 'proxy_pass');
    if (tooLarge(visit)) this.send(visit, response, 413);
    else if (status) this.send(visit, response, Number(status), { Location: address });
    else if (backEnd) this.pass(visit, response);
    else await this.sendFile(visit, response);
  }

  private begin(request: IncomingMessage): Visit {
    const location = this.findLocation(request.url!.split('?')[0]);
    const server = this.main.filter(({ name }) => name !== 'location');
    const variables = new Map([
      ['request_id', randomBytes(16).toString('hex')],
      ['request_uri', request.url!],
      ['request_method', request.method!],
      ['remote_addr', request.socket.remoteAddress!],
      ['time_iso8601', new Date().toISOString()],
      ['scheme', 'http'],
    ]);
    const visit = { request, levels: [server, location.body], variables };
    for (const { name, values } of visit.levels.flat())
      if (name === 'set') variables.set(values[0].slice(1), this.fill(values[1], visit));
    return visit;
  }

  /** An exact address counts before the expressions, and these before the longest beginning of an address. */
  private findLocation(path: string): Directive {
    const locations = this.main.filter(({ name }) => name === 'location');
    const found =
      locations.find(({ values: [kind, place] }) => kind === '=' && place === path) ??
      locations.find(({ values: [kind, place] }) => kind === '~' && new RegExp(place).test(path)) ??
      locations
        .filter(({ values: [place, more] }) => !more && path.startsWith(place))
        .toSorted((one, other) => other.values[0].length - one.values[0].length)[0];
    return found;
  }

  /** The text with the values of its variables. */
  private fill(text: string, visit: Visit): string {
    return text.replace(/\$(\w+)/g, (_, name: string) => this.valueOf(name, visit));
  }

  private valueOf(name: string, visit: Visit): string {
    const known = visit.variables.get(name);
    if (known !== undefined) return known;
    if (name.startsWith('http_'))
      return String(visit.request.headers[name.slice(5).replaceAll('_', '-')] ?? '');
    const map = this.directives.find((one) => one.name === 'map' && one.values[1] === `$${name}`);
    if (!map) throw new Error(`The configuration of nginx uses an unknown variable: ${name}`);
    const source = this.fill(map.values[0], visit);
    for (const { name: wanted, values } of map.body) {
      const match = wanted.startsWith('~') && new RegExp(wanted.slice(1)).exec(source);
      if (!match && wanted !== source) continue;
      const parts = Object.entries((match && match.groups) || {});
      const variables = new Map([...visit.variables, ...parts]);
      return this.fill(values[0], { ...visit, variables });
    }
    return map.body.find((line) => line.name === 'default')?.values[0] ?? '';
  }

  private send(
    visit: Visit,
    response: ServerResponse,
    status: number,
    headers: OutgoingHttpHeaders = {},
    data: Buffer | string = '',
  ): void {
    response.statusCode = status;
    for (const [name, value] of Object.entries(headers)) if (value) response.setHeader(name, value);
    this.addHeaders(visit, response);
    response.end(data);
  }

  private addHeaders(visit: Visit, response: ServerResponse): void {
    for (const { values } of innermost(visit, 'add_header')) {
      const [name, text, always] = values;
      const value = this.fill(text, visit);
      if (value && (always || response.statusCode < 400)) response.appendHeader(name, value);
    }
  }

  private async sendFile(visit: Visit, response: ServerResponse): Promise<void> {
    const path = last(visit, 'try_files')?.values[0] ?? visit.request.url!.split('?')[0];
    const file = join(last(visit, 'root')!.values[0], path);
    const type = this.types[extname(file).slice(1)] ?? 'application/octet-stream';
    const isPacked =
      last(visit, 'brotli_static')?.values[0] === 'on' &&
      String(visit.request.headers['accept-encoding']).includes('br');
    const packed = isPacked ? await readFile(`${file}.br`).catch(() => null) : null;
    const data = packed ?? (await readFile(file).catch(() => null));
    if (!data) return this.send(visit, response, 404);
    const headers = { 'Content-Type': type, 'Content-Encoding': packed ? 'br' : undefined };
    const replaced = type === 'text/html' ? this.replace(visit, data.toString()) : data;
    this.send(visit, response, 200, headers, replaced);
  }

  private replace(visit: Visit, html: string): string {
    const once = last(visit, 'sub_filter_once')?.values[0] !== 'off';
    for (const { values } of innermost(visit, 'sub_filter')) {
      const value = this.fill(values[1], visit);
      html = once ? html.replace(values[0], value) : html.replaceAll(values[0], value);
    }
    return html;
  }

  private askBackEnd(visit: Visit) {
    const { request } = visit;
    const name = last(visit, 'proxy_pass')!.values[0].replace('http://', '');
    const upstream = this.directives.find(
      (one) => one.name === 'upstream' && one.values[0] === name,
    );
    const headers: OutgoingHttpHeaders = { ...request.headers, host: name };
    delete headers.connection;
    delete headers.upgrade;
    for (const { values } of innermost(visit, 'proxy_set_header')) {
      const value = this.fill(values[1], visit);
      if (value) headers[values[0].toLowerCase()] = value;
    }
    const address = `http://${upstream!.body[0].values[0]}${request.url}`;
    return ask(address, { method: request.method, headers });
  }

  private pass(visit: Visit, response: ServerResponse): void {
    const question = this.askBackEnd(visit);
    question.on('error', () => response.destroy());
    question.on('response', (answer) => {
      const shown = innermost(visit, 'proxy_pass_header').map(({ values }) => values[0]);
      response.statusCode = answer.statusCode!;
      for (const [name, value] of Object.entries(answer.headers))
        if (name !== 'date' || shown.includes('Date')) response.setHeader(name, value!);
      this.addHeaders(visit, response);
      answer.pipe(response);
    });
    visit.request.pipe(question);
  }

  /** Without the two headers of a websocket, the back end answers as to any other request. */
  private connect(request: IncomingMessage, socket: Duplex): void {
    const question = this.askBackEnd(this.begin(request));
    socket.on('error', () => question.destroy());
    question.on('error', () => socket.destroy());
    question.on('response', () => socket.destroy());
    question.on('upgrade', (answer, backEnd, first) => {
      const lines = Object.entries(answer.headers).map(
        ([name, value]) => `${name}: ${String(value)}\r\n`,
      );
      socket.write(`HTTP/1.1 101 Switching Protocols\r\n${lines.join('')}\r\n`);
      socket.write(first);
      backEnd.on('error', () => socket.destroy());
      socket.on('close', () => backEnd.destroy());
      socket.pipe(backEnd).pipe(socket);
    });
    question.end();
  }

  private log(visit: Visit, status: number): void {
    const [file, format] = last(visit, 'access_log')!.values;
    const line = this.directives.find(
      (one) => one.name === 'log_format' && one.values[0] === format,
    );
    const results = { status: String(status), bytes_sent: '0', request_time: '0' };
    const variables = new Map([...visit.variables, ...Object.entries(results)]);
    appendFileSync(file, `${this.fill(line!.values[1], { ...visit, variables })}\n`);
  }
}

/** Of most directives, the one of the location replaces that of the server. */
const last = ({ levels }: Visit, name: string) =>
  levels.flat().findLast((one) => one.name === name);

/** Of those that stand several times, a location has either only its own or only those of the server. */
const innermost = ({ levels }: Visit, name: string): Directive[] =>
  levels
    .map((level) => level.filter((one) => one.name === name))
    .findLast(({ length }) => length > 0) ?? [];

function tooLarge(visit: Visit): boolean {
  const megabytes = parseInt(last(visit, 'client_max_body_size')?.values[0] ?? '1m');
  return Number(visit.request.headers['content-length'] ?? 0) > megabytes * 1024 * 1024;
}

function parse(text: string): Directive[] {
  const parts = text.matchAll(/#.*|"([^"]*)"|'([^']*)'|[{};]|[^\s{};]+/g);
  const words = [...parts]
    .filter(([part]) => !part.startsWith('#'))
    .map(([part, quoted, quotedOnce]) => quoted ?? quotedOnce ?? part);
  return readBlock(words, '');
}

function readBlock(words: string[], parent: string): Directive[] {
  const block: Directive[] = [];
  let line: string[] = [];
  for (let word = words.shift(); word !== undefined && word !== '}'; word = words.shift()) {
    if (word !== ';' && word !== '{') {
      line.push(word);
      continue;
    }
    const [name, ...values] = line;
    // In a map or types, the first word of a line is a value.
    const isKnown =
      ['map', 'types'].includes(parent) || [...obeyed, ...withoutEffect].includes(name);
    const isKnownPlace = name !== 'location' || !values[1] || ['=', '~'].includes(values[0]);
    if (!isKnown || !isKnownPlace)
      throw new Error(`Teach tests/nginx-stand-in.ts what nginx does with "${line.join(' ')}"`);
    if (name === 'include') block.push(...parse(readFileSync(values[0], 'utf8')));
    else block.push({ name, values, body: word === '{' ? readBlock(words, name) : [] });
    line = [];
  }
  return block;
}
