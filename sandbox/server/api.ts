import type { IncomingHttpHeaders } from 'node:http';

/** The fields that a request should have. Nobody has checked whether they are there, and what is in them. */
type Unread<Body> = { readonly [field in keyof Body]?: unknown } | null | undefined;

/** One request as a domain sees it. `Body` is the record that the client sends. */
export interface Call<Body = unknown> {
  method: string;
  path: string;
  query: URLSearchParams;
  /** Values of the parts of the route's path that are written as ":name". */
  params: Record<string, string>;
  headers: IncomingHttpHeaders;
  /** The parsed JSON. It is unchecked, so read it with the functions of fields.ts. */
  body: Unread<Body>;
  language: string;
  /** Address of the caller, for limits. */
  from: string;
  /** Random name of the browser, from a cookie that the client's scripts cannot read. */
  browser: string;
}

/**
 * Whether the request comes from this machine and uses one of its own host names. The address
 * alone is not enough: a website can let its name lead to this machine, and then its pages send
 * requests from here, too. And a web server in front of the sandbox passes on what strangers ask.
 */
const isThisMachine = (from: string, { host = '', ...headers }: IncomingHttpHeaders): boolean =>
  headers['x-forwarded-for'] === undefined &&
  (from === '::1' || /^127\./.test(from)) &&
  /^(localhost|127(\.\d+){3}|\[::1\])(:\d+)?$/i.test(host);

/** An answer that is not JSON. */
export class Content {
  readonly type: string;
  readonly data: string | Buffer;
  /** Seconds for which a browser may keep the answer. */
  readonly lifetime: number;

  constructor(type: string, data: string | Buffer, lifetime = 0) {
    this.type = type;
    this.data = data;
    this.lifetime = lifetime;
  }
}

/** Thrown by a handler: the request is answered with this status and text. */
export class Refusal extends Error {
  readonly status: number;

  constructor(status: number, message: string) {
    super(message);
    this.status = status;
  }
}

/** For controls, and for pages with secrets of the players, such as the links from their mails. */
export function refuseStrangers({ from, headers }: Pick<Call, 'from' | 'headers'>): void {
  if (!isThisMachine(from, headers)) throw new Refusal(403, 'This is for this machine only');
}

/**
 * Thrown by a handler to break the connection before the answer is sent. What the
 * handler has stored stays.
 */
export class LostAnswer extends Error {}

/** A value that becomes JSON, or `Content`. */
type Handler = (call: Call) => unknown;

/** What the web server must know of an address. */
interface Rules {
  /** In bytes, where clients send more than elsewhere. It can only be a long text, such as a file in base64. */
  largestBody?: number;
  /**
   * The handler answers with the same record until something in it has changed. It is then written and packed once
   * for all who ask.
   */
  keepsRecord?: true;
}

interface Route {
  method: string;
  segments: string[];
  handler: Handler;
  rules: Rules;
}

/** What pages of other sites may do: show a page in a frame, send a form there, or read it with their scripts. */
export type OpenTo = 'frames' | 'forms' | 'scripts';

export interface FoundRoute extends Rules {
  handler: Handler;
  params: Record<string, string>;
  openTo?: OpenTo;
}

/** The operator's addresses. Each domain adds its own. */
export class Api {
  private readonly routes: Route[] = [];
  private readonly checks: ((call: Call) => void)[] = [];
  private readonly opened = new Map<string, OpenTo>();

  /** Looks at each request before its handler does, and throws to refuse it. */
  check(look: (call: Call) => void): void {
    this.checks.push(look);
  }

  get(path: string, handler: Handler, rules?: Rules): void {
    this.add('GET', path, handler, rules);
  }

  /** Name the record that the client sends, if it sends one: the contract of the back end takes it from here. */
  post<Body>(path: string, handler: (call: Call<Body>) => unknown, rules?: Rules): void {
    this.add('POST', path, handler, rules);
  }

  /**
   * Adds a control of the sandbox: POST /control/DOMAIN/VERB. It answers only callers on this machine.
   */
  control(domain: string, verb: string, handler: (body: unknown) => unknown): void {
    this.add('POST', `/control/${domain}/${verb}`, (call) => handler(call.body) ?? { done: true });
  }

  /** Opens addresses to pages of other sites, which can otherwise only lead to them. */
  open(to: OpenTo, ...paths: string[]): void {
    for (const path of paths) this.opened.set(path, to);
  }

  find(method: string, path: string): FoundRoute | null {
    const segments = path.split('/');
    for (const route of this.routes) {
      const params = route.method === method ? matchSegments(route.segments, segments) : null;
      if (!params) continue;
      const openTo = this.opened.get(route.segments.join('/'));
      return { ...route.rules, handler: (call) => this.answer(route, call), params, openTo };
    }
    return null;
  }

  private answer({ handler }: Route, call: Call): unknown {
    for (const look of this.checks) look(call);
    return handler(call);
  }

  private add(method: string, path: string, handler: Handler, rules: Rules = {}): void {
    this.routes.push({ method, segments: path.split('/'), handler, rules });
  }
}

function matchSegments(pattern: string[], segments: string[]): Record<string, string> | null {
  if (pattern.length !== segments.length) return null;
  const params: Record<string, string> = {};
  for (const [index, word] of pattern.entries()) {
    if (word.startsWith(':')) params[word.slice(1)] = segments[index];
    else if (word !== segments[index]) return null;
  }
  return params;
}
