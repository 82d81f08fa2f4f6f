import type { Server } from 'node:http';
import { WebSocketServer, type WebSocket } from 'ws';

export interface SocketClient {
  /** Token of the player's session, "" for a visitor. */
  token: string;
  /** What the client has asked to hear of, beside all that everybody hears. */
  topics: Set<string>;
}

interface Announcement {
  kind: string;
  [field: string]: unknown;
}

type Greeter = (tell: (message: Announcement) => void, client: SocketClient) => void;

/** How long a client may stay silent after connecting. */
const greetingTime = 5000;
/** Bytes that may wait for a slow client. */
const longestQueue = 4 * 1024 * 1024;

/**
 * The operator's one websocket. A client first says who it is, and later perhaps a topic that it wants
 * to follow; all else the operator says.
 * Messages are numbered for each client: one that cannot keep up misses some, sees the gap and comes
 * back for the full state.
 */
export class SocketHub {
  private readonly clients = new Map<WebSocket, SocketClient & { told: number }>();
  private readonly greeters: Greeter[] = [];
  private readonly topics = new Map<string, Greeter>();
  private sockets: WebSocketServer | undefined;

  attach(server: Server): void {
    this.sockets = new WebSocketServer({ server, path: '/ovix/socket', maxPayload: 4096 });
    this.sockets.on('connection', (socket) => this.welcome(socket));
  }

  /** Cuts every client off and takes no new one. */
  detach(): void {
    this.dropAll();
    this.sockets?.close();
    this.sockets = undefined;
  }

  /** Runs for each new client, to send it the state that later messages change. */
  onConnection(greet: Greeter): void {
    this.greeters.push(greet);
  }

  /** A topic that only those hear of who ask for it; runs for each of them when they do. */
  onFollow(topic: string, greet: Greeter): void {
    this.topics.set(topic, greet);
  }

  isFollowed(topic: string): boolean {
    return [...this.clients.values()].some(({ topics }) => topics.has(topic));
  }

  send(message: Announcement, receives: (client: SocketClient) => boolean = () => true): void {
    const data = JSON.stringify(message);
    for (const [socket, client] of this.clients) if (receives(client)) this.tell(socket, data);
  }

  connected(): Pick<SocketClient, 'token'>[] {
    return [...this.clients.values()].map(({ token }) => ({ token }));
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
    socket.on('message', (data: Buffer) => {
      const greeting = parse(data.toString());
      if (greeting?.['kind'] === 'ping') return socket.send('{"kind":"pong"}');
      const known = this.clients.get(socket);
      if (greeting?.['kind'] === 'follow' && known)
        return this.follow(socket, known, greeting['topic']);
      if (greeting?.['kind'] !== 'hello' || known) return socket.terminate();
      clearTimeout(silent);
      const token = greeting['token'];
      const client = {
        token: typeof token === 'string' ? token : '',
        topics: new Set<string>(),
        told: 0,
      };
      this.clients.set(socket, client);
      const tell = this.teller(socket);
      tell({ kind: 'welcome' });
      for (const greet of this.greeters) greet(tell, client);
    });
  }

  private follow(socket: WebSocket, client: SocketClient, topic: unknown): void {
    const greet = this.topics.get(String(topic));
    if (!greet) return socket.terminate();
    client.topics.add(String(topic));
    greet(this.teller(socket), client);
  }

  private teller(socket: WebSocket): (message: Announcement) => void {
    return (message) => this.tell(socket, JSON.stringify(message));
  }

  private tell(socket: WebSocket, data: string): void {
    const client = this.clients.get(socket);
    if (!client) return;
    client.told++;
    if (socket.bufferedAmount > longestQueue) return;
    socket.send(`{"number":${client.told},${data.slice(1)}`);
  }
}

function parse(data: string): Record<string, unknown> | null {
  try {
    return JSON.parse(data) as Record<string, unknown> | null;
  } catch {
    // A client that sends no JSON is cut off like one that sends the wrong greeting.
    return null;
  }
}
