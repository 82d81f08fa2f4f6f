import type { Server } from 'node:http';
import { WebSocketServer, type WebSocket } from 'ws';
import type { SocketTopic } from '../../app/platform/base/feed/socket-messages.ts';
import type { SocketRecords } from '../../app/platform/socket-records.ts';
import type { Line } from './line.ts';

export interface SocketClient {
  /** Token of the player's session, "" for a visitor. */
  token: string;
  /** The player who was logged in when the client connected, or null. His session may have ended since. */
  player: string | null;
  /** What the client runs on, and its version, as it tells them itself. */
  platform: unknown;
  version: unknown;
  /** Topics that the client has asked for, besides the messages that all clients get. */
  topics: Set<SocketTopic>;
}

/** A message without its number. */
export type Announcement = {
  [Kind in keyof SocketRecords]: { kind: Kind } & SocketRecords[Kind];
}[keyof SocketRecords];

type Greeter = (tell: (message: Announcement) => void, client: SocketClient) => void;

/** A client must send its first message within this time. */
const greetingTime = 5000;
/** When more bytes than this wait for a slow client, it misses messages. */
const longestQueue = 4 * 1024 * 1024;

/**
 * The operator's only websocket. A client first sends who it is, and can later ask for a topic or end it. All other
 * messages come from the operator. Messages are numbered for each client. A client that is too slow
 * misses some, notices the gap and requests the full state.
 */
export class SocketHub {
  private readonly clients = new Map<WebSocket, SocketClient & { told: number }>();
  private readonly greeters: Greeter[] = [];
  private readonly topics = new Map<SocketTopic, Greeter>();
  private readonly line: Line;
  private readonly playerOf: (token: string) => string | null;
  private sockets: WebSocketServer | undefined;

  constructor(line: Line, playerOf: (token: string) => string | null = () => null) {
    this.line = line;
    this.playerOf = playerOf;
  }

  attach(server: Server): void {
    this.sockets = new WebSocketServer({
      server,
      path: '/ovix/socket',
      maxPayload: 4096,
      // One client can send thousands of messages at once. Other requests are served between them.
      allowSynchronousEvents: false,
      verifyClient: (_, accept) => void this.line.carries().then(accept),
    });
    this.sockets.on('connection', (socket) => this.welcome(socket));
  }

  /** Disconnects all clients and accepts no new ones. */
  detach(): void {
    // Connections that wait for a silent line would keep the server open.
    this.line.cut(0, false);
    this.dropAll();
    this.sockets?.close();
    this.sockets = undefined;
  }

  /** Called for each new client. It sends the state that later messages change. */
  onConnection(greet: Greeter): void {
    this.greeters.push(greet);
  }

  /**
   * Registers a topic that only those clients get which ask for it. `greet` is called for each of them.
   */
  onFollow(topic: SocketTopic, greet: Greeter): void {
    this.topics.set(topic, greet);
  }

  isFollowed(topic: SocketTopic): boolean {
    for (const { topics } of this.clients.values()) if (topics.has(topic)) return true;
    return false;
  }

  send(message: Announcement, receives: (client: SocketClient) => boolean = () => true): void {
    const data = JSON.stringify(message);
    for (const [socket, client] of this.clients) if (receives(client)) this.tell(socket, data);
  }

  connected(): Pick<SocketClient, 'token' | 'platform' | 'version'>[] {
    return [...this.clients.values()].map(({ token, platform, version }) => ({
      token,
      platform,
      version,
    }));
  }

  dropAll(): void {
    for (const socket of this.sockets?.clients ?? []) socket.terminate();
  }

  private welcome(socket: WebSocket): void {
    const silent = setTimeout(() => socket.terminate(), greetingTime);
    socket.on('error', () => socket.terminate());
    socket.on('close', () => {
      clearTimeout(silent);
      this.clients.delete(socket);
    });
    // They are answered by themselves, and the answers to millions that nobody reads would use up the memory.
    socket.on('ping', () => {
      if (socket.bufferedAmount > longestQueue) socket.terminate();
    });
    socket.on('message', (data: Buffer) => {
      if (this.line.isCut || socket.readyState !== socket.OPEN) return;
      const greeting = parse(data.toString());
      if (greeting?.['kind'] === 'ping') return this.write(socket, '{"kind":"pong"}');
      const known = this.clients.get(socket);
      if (greeting?.['kind'] === 'follow' && known)
        return this.follow(socket, known, greeting['topic']);
      if (greeting?.['kind'] === 'unfollow' && known)
        return void known.topics.delete(greeting['topic'] as SocketTopic);
      if (greeting?.['kind'] !== 'hello' || known) return socket.terminate();
      clearTimeout(silent);
      const { platform, version } = greeting;
      const token = typeof greeting['token'] === 'string' ? greeting['token'] : '';
      const client = {
        token,
        player: token ? this.playerOf(token) : null,
        platform,
        version,
        topics: new Set<SocketTopic>(),
        told: 0,
      };
      this.clients.set(socket, client);
      const tell = this.teller(socket);
      tell({ kind: 'welcome', canUnfollow: true });
      for (const greet of this.greeters) greet(tell, client);
    });
  }

  private follow(socket: WebSocket, client: SocketClient, asked: unknown): void {
    const [topic, greet] = [...this.topics].find(([known]) => known === asked) ?? [];
    if (!topic || !greet) return socket.terminate();
    client.topics.add(topic);
    greet(this.teller(socket), client);
  }

  private teller(socket: WebSocket): (message: Announcement) => void {
    return (message) => this.tell(socket, JSON.stringify(message));
  }

  private tell(socket: WebSocket, data: string): void {
    const client = this.clients.get(socket);
    if (!client) return;
    client.told++;
    if (!this.line.isCut) this.write(socket, `{"number":${client.told},${data.slice(1)}`);
  }

  /** Keeps little for a client that does not read. Otherwise a single one could use up the memory. */
  private write(socket: WebSocket, data: string): void {
    if (socket.bufferedAmount <= longestQueue) socket.send(data);
  }
}

function parse(data: string): Record<string, unknown> | null {
  try {
    return JSON.parse(data) as Record<string, unknown> | null;
  } catch {
    // Clients that send no JSON are disconnected, like those with a wrong first message.
    return null;
  }
}
