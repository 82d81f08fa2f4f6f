import { rmSync } from 'node:fs';
import { Operator } from './operator.ts';
import { WebServer } from './server/web-server.ts';

export interface SandboxOptions {
  /** File of the operator's database; ":memory:" keeps nothing. */
  database: string;
  /** Folder of the built client. */
  clientFolder: string;
}

/** Serves the client and its operator on one port, and can start the operator's life anew. */
export class Sandbox {
  private readonly options: SandboxOptions;
  private operator: Operator;
  private web: WebServer | undefined;

  constructor(options: SandboxOptions) {
    this.options = options;
    this.operator = this.openOperator();
  }

  /** Starts answering and tells the port; 0 takes a free one. */
  async start(port: number): Promise<number> {
    this.web = await WebServer.open(this.operator, this.options.clientFolder);
    // The websocket server would turn a taken port into an error of its own that nobody catches.
    const opened = await this.web.listen(port);
    this.operator.sockets.attach(this.web.server);
    return opened;
  }

  /** Stops answering; the operator's life goes on, and `start` makes it reachable again. */
  async stop(): Promise<void> {
    this.operator.sockets.detach();
    await this.web?.close();
    this.web = undefined;
  }

  async close(): Promise<void> {
    await this.stop();
    this.operator.close();
  }

  /** Forgets all that ever happened. */
  private reset(): void {
    this.operator.close();
    if (this.options.database !== ':memory:') {
      for (const ending of ['', '-wal', '-shm']) {
        rmSync(this.options.database + ending, { force: true });
      }
    }
    this.operator = this.openOperator();
    if (!this.web) return;
    this.web.operator = this.operator;
    this.operator.sockets.attach(this.web.server);
  }

  private openOperator(): Operator {
    const operator = new Operator(this.options.database);
    operator.api.control('sandbox', 'reset', () => this.reset());
    return operator;
  }
}
