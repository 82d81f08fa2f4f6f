import type { Server } from 'node:http';
import { WebSocketServer, type WebSocket } from 'ws';

export interface SocketClient {
  /** Token of the player's session, "" for a visitor. */
  token: string;
}

interface Announcement {
  kind: string;
  [field: string]: unknown;
}

/** How long a client may stay silent after connecting. */
const greetingTime = 5000;

/** The operator's one websocket. A client first says who it is; afterwards only the operator speaks. */
export class SocketHub {
  private readonly clients = new Map<WebSocket, SocketClient>();
  private readonly greeters: ((tell: (message: Announcement) => void) => void)[] = [];
  private sockets: WebSocketServer | undefined;

  attach(server: Server): void {
    this.sockets = new WebSocketServer({ server, path: '/ovix/socket', maxPayload: 4096 });
    this.sockets.on('connection', (socket) => this.welcome(socket));
  }

  /** Runs for each new client, to send it the state that later messages change. */
  onConnection(greet: (tell: (message: Announcement) => void) => void): void {
    this.greeters.push(greet);
  }

  send(message: Announcement, receives: (client: SocketClient) => boolean = () => true): void {
    const data = JSON.stringify(message);
    for (const [socket, client] of this.clients) if (receives(client)) socket.send(data);
  }

  connected(): SocketClient[] {
    return [...this.clients.values()];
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
      if (greeting?.['kind'] !== 'hello' || this.clients.has(socket)) return socket.terminate();
      clearTimeout(silent);
      const token = greeting['token'];
      this.clients.set(socket, { token: typeof token === 'string' ? token : '' });
      for (const greet of this.greeters) greet((message) => socket.send(JSON.stringify(message)));
    });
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
