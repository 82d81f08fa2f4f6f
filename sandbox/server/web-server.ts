import { randomBytes } from 'node:crypto';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { promisify } from 'node:util';
import { brotliCompress, constants } from 'node:zlib';
import type { Configuration } from '../../app/platform/base/configuration/global-config.ts';
import { configurationFor } from '../start-up/configuration.ts';
import {
  Api,
  Content,
  LostAnswer,
  Refusal,
  refuseStrangers,
  type Call,
  type FoundRoute,
  type OpenTo,
} from './api.ts';
import { ClientFiles } from './client-files.ts';
import type { Clock } from './clock.ts';
import { contentPolicy } from './content-policy.ts';
import { Faults } from './faults.ts';
import type { Line } from './line.ts';
import { senderOf } from './sender.ts';

const compress = promisify(brotliCompress);
const quickly = { params: { [constants.BROTLI_PARAM_QUALITY]: 4 } };
/** In bytes. Nothing that a client sends is longer, except where a route says so. */
const usualBody = 100_000;
/** A longer request has fewer. */
const mostFields = 20;
const browserCookie = 'browser';
const platformPath = /^\/ovix\//;

/** What the server needs for its answers. */
interface Served {
  api: Api;
  clock: Clock;
  faults: Faults;
  line: Line;
  configuration: Configuration;
}

/**
 * Serves an API on one port, and the files of the client beside it. Without these files it plays the
 * servers of other companies.
 */
export class WebServer {
  readonly server: Server;
  private readonly served: () => Served;
  private readonly files: ClientFiles | undefined;
  private readonly trustedProxies: readonly string[];
  /** The texts of records that a route keeps. */
  private readonly texts = new WeakMap<object, Buffer>();

  /** Calls `served` for each request, because the operator can be replaced in the meantime. */
  constructor(served: () => Served, files?: ClientFiles, trustedProxies: readonly string[] = []) {
    this.served = served;
    this.files = files;
    this.trustedProxies = trustedProxies;
    this.server = createServer((request, response) => void this.answer(request, response));
  }

  async listen(port: number): Promise<number> {
    await new Promise<void>((resolve, reject) => {
      this.server.once('error', reject).listen(port, resolve);
    });
    return (this.server.address() as AddressInfo).port;
  }

  async close(): Promise<void> {
    this.server.closeAllConnections();
    await new Promise((resolve) => this.server.close(resolve));
  }

  private async answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const browser = this.files ? recogniseBrowser(request, response) : '';
    const from = senderOf(request, this.trustedProxies);
    try {
      const { api, clock, faults, line } = this.served();
      // The players' clocks follow this header. Node would write the time of the machine.
      response.setHeader('Date', new Date(clock.now()).toUTCString());
      const url = URL.parse(request.url ?? '/', 'http://sandbox');
      if (!url) throw new Refusal(400, 'The request has no readable address');
      const route = api.find(request.method ?? 'GET', url.pathname);
      if (route?.openTo === 'scripts') response.setHeader('Access-Control-Allow-Origin', '*');
      if (url.pathname.startsWith('/control/')) protectControls({ from, headers: request.headers });
      else if (!(await line.carries())) return void response.destroy();
      else if (await faults.hit(url, response)) return;
      if (route) {
        // The phone apps ask the platform from an origin of their own, where the token protects the player. Pages below
        // its address play those of other companies, which the client shows in frames.
        if (!platformPath.test(url.pathname)) keepOtherSitesOut(request, response, route.openTo);
        const call = await readCall(request, url, route);
        const result = await route.handler({ ...call, browser, from });
        await this.send(request, response, result, route.keepsRecord);
      } else if (platformPath.test(url.pathname) || url.pathname.startsWith('/control/')) {
        throw new Refusal(404, `No address ${request.method} ${url.pathname}`);
      } else if (this.files) {
        await this.serveClient(request, response, url.pathname, this.files);
      } else {
        throw new Refusal(404, 'Not found');
      }
    } catch (error) {
      this.fail(response, error);
    }
  }

  private async send(
    request: IncomingMessage,
    response: ServerResponse,
    result: unknown,
    keepsRecord?: boolean,
  ): Promise<void> {
    const json = () => (keepsRecord ? this.textOf(result as object) : toJson(result ?? null));
    const content = result instanceof Content ? result : new Content('application/json', json());
    response.setHeader(
      'Cache-Control',
      content.lifetime > 0 ? `public, max-age=${content.lifetime}` : 'no-store',
    );
    const { data, type } = content;
    await this.write(request, response, type, Buffer.isBuffer(data) ? data : Buffer.from(data));
  }

  private textOf(record: object): Buffer {
    const text = this.texts.get(record) ?? Buffer.from(toJson(record));
    this.texts.set(record, text);
    return text;
  }

  private async serveClient(
    request: IncomingMessage,
    response: ServerResponse,
    path: string,
    files: ClientFiles,
  ): Promise<void> {
    const file = await files.find(path);
    if (file) {
      response.setHeader(
        'Cache-Control',
        file.unchanging ? 'public, max-age=31536000, immutable' : 'no-cache',
      );
      await this.write(request, response, file.type, file.data, file.packed);
      return;
    }
    const nonce = randomBytes(16).toString('base64');
    // Every other address belongs to a page of the client, except those of missing files.
    const page = /\.\w+$/.test(path) ? null : await files.page(nonce);
    if (!page) throw new Refusal(404, 'Not found');
    response.setHeader('Cache-Control', 'no-store');
    const configuration = configurationFor(request.headers, this.served().configuration);
    response.setHeader('Content-Security-Policy', contentPolicy(nonce, configuration));
    await this.write(request, response, 'text/html; charset=utf-8', Buffer.from(page));
  }

  private async write(
    request: IncomingMessage,
    response: ServerResponse,
    type: string,
    data: Buffer,
    packed: Buffer | null = null,
  ): Promise<void> {
    response.setHeader('Content-Type', type);
    response.setHeader('X-Content-Type-Options', 'nosniff');
    // An address can contain the tokens of a session or the code from a mail, so it must not
    // be sent to other sites.
    response.setHeader('Referrer-Policy', 'strict-origin');
    const accepts = String(request.headers['accept-encoding'] ?? '').includes('br');
    if (accepts && data.length >= 200 && /text|javascript|json|svg/.test(type)) {
      response.setHeader('Content-Encoding', 'br');
      data = packed ?? (await pack(data));
    }
    response.setHeader('Content-Length', data.length);
    response.end(data);
  }

  private fail(response: ServerResponse, error: unknown): void {
    if (error instanceof LostAnswer) return void response.destroy();
    const refusal = error instanceof Refusal ? error : null;
    if (!refusal) console.error(error);
    if (response.headersSent) return void response.destroy();
    response.statusCode = refusal?.status ?? 500;
    response.setHeader('Content-Type', 'application/json');
    response.end(JSON.stringify({ message: refusal?.message ?? 'Internal error' }));
  }
}

const packs = new WeakMap<Buffer, Promise<Buffer>>();

/** Packs a text that is kept only once, however many browsers ask for it. */
function pack(data: Buffer): Promise<Buffer> {
  const packed = packs.get(data) ?? compress(data, quickly);
  packs.set(data, packed);
  return packed;
}

/**
 * JSON without letters such as "š", which it writes as "\u0161". The browser reads a long answer several times as fast
 * then, and compressed it is as small.
 */
function toJson(value: unknown): string {
  const escape = (letter: string) => `\\u${letter.charCodeAt(0).toString(16).padStart(4, '0')}`;
  return JSON.stringify(value).replace(/[\u0080-\uffff]/g, escape);
}

/**
 * Controls change accounts and money. So they answer only this machine, and no page of another origin.
 */
function protectControls(call: Pick<Call, 'from' | 'headers'>): void {
  refuseStrangers(call);
  // A page of another origin can send other types without asking first.
  const isJson = call.headers['content-type']?.startsWith('application/json');
  if (!isJson) throw new Refusal(403, 'Controls take JSON only');
}

/**
 * A page of another site must not change anything by a form that it sends, nor make the player tap on a page that it
 * shows in a frame without his seeing it.
 */
function keepOtherSitesOut(
  { headers: { host, origin }, method }: IncomingMessage,
  response: ServerResponse,
  openTo?: OpenTo,
): void {
  if (!openTo) response.setHeader('Content-Security-Policy', "frame-ancestors 'none'");
  const takesForms = openTo === 'forms' || openTo === 'scripts';
  // Only browsers name the origin.
  const isFromHere = origin === undefined || URL.parse(origin)?.host === host;
  if (method === 'POST' && !takesForms && !isFromHere) {
    throw new Refusal(403, 'Only a page of this site can send this');
  }
}

/** The browser's random name. It gets one with its first answer, which is that with the page. */
function recogniseBrowser({ headers }: IncomingMessage, response: ServerResponse): string {
  const known = new RegExp(`(?:^|; )${browserCookie}=([\\w-]{43})(?:;|$)`).exec(
    headers.cookie ?? '',
  );
  if (known) return known[1];
  const name = randomBytes(32).toString('base64url');
  const year = 365 * 24 * 3600;
  const isSecure = headers['x-forwarded-proto'] === 'https';
  const rules = `Path=/; Max-Age=${year}; HttpOnly; SameSite=Lax${isSecure ? '; Secure' : ''}`;
  response.setHeader('Set-Cookie', `${browserCookie}=${name}; ${rules}`);
  return name;
}

async function readCall(
  request: IncomingMessage,
  url: URL,
  { params, largestBody }: FoundRoute,
): Promise<Omit<Call, 'browser' | 'from'>> {
  return {
    method: request.method ?? 'GET',
    path: url.pathname,
    query: url.searchParams,
    params,
    headers: request.headers,
    body: await readBody(request, largestBody),
    language: readLanguage(request),
  };
}

/** Two letters. Programs may ask for any language ("*") or for none. */
const readLanguage = ({ headers }: IncomingMessage): string =>
  /^[a-z]{2}\b/i.exec(headers['accept-language'] ?? '')?.[0].toLowerCase() ?? 'en';

async function readBody(request: IncomingMessage, largest = usualBody): Promise<Call['body']> {
  const parts: Buffer[] = [];
  let size = 0;
  // What is too much is read as well, but not kept: a client hears the refusal only after it has sent everything.
  for await (const part of request as AsyncIterable<Buffer>) {
    size += part.length;
    if (size <= largest) parts.push(part);
  }
  if (size > largest) throw new Refusal(413, 'The request is too large');
  if (size === 0) return undefined;
  const body = Buffer.concat(parts).toString('utf8');
  // Only a text may be so long. Reading as many lists or fields would make everybody wait.
  if (size > usualBody && body.split(/[[{,&]/, mostFields).length === mostFields) {
    throw new Refusal(400, 'Only a text can be so long');
  }
  if (request.headers['content-type']?.startsWith('application/x-www-form-urlencoded')) {
    return Object.fromEntries(new URLSearchParams(body));
  }
  try {
    return JSON.parse(body) as Call['body'];
  } catch {
    throw new Refusal(400, 'The request is no JSON');
  }
}
