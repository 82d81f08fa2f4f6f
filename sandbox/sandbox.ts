import { rmSync } from 'node:fs';
import { Operator } from './operator.ts';
import { ClientFiles } from './server/client-files.ts';
import { WebServer } from './server/web-server.ts';

export interface SandboxOptions {
  /** File of the operator's database. With ":memory:" nothing is stored. */
  database: string;
  /** Folder of the built client. */
  clientFolder: string;
  /** The languages from which players choose, if not those of the configuration. */
  languages?: string[];
  /** Addresses of web servers in front of the sandbox, which tell it the addresses of the players. */
  trustedProxies?: string[];
}

/**
 * Serves the client and its operator on one port, and the copies of outside providers on a second one. It
 * can also reset the operator.
 */
export class Sandbox {
  /** Address of the outside providers. It has another origin than the client, as in real life. */
  outsideAddress = '';
  private readonly options: SandboxOptions;
  private readonly outside = new WebServer(() => {
    const { outside, clock, faults, line, configuration } = this.running();
    return { api: outside, clock, faults, line, configuration };
  });
  private operator: Operator | undefined;
  private web: WebServer | undefined;

  constructor(options: SandboxOptions) {
    this.options = options;
  }

  /** Starts answering and returns the port. With 0 it takes a free port. */
  async start(port: number): Promise<number> {
    if (!this.operator) {
      // The next port is easy to remember and to forward, but any free port works.
      const next = port && port + 1;
      const outsidePort = await this.outside.listen(next).catch(() => this.outside.listen(0));
      this.outsideAddress = `http://localhost:${outsidePort}`;
      this.operator = this.openOperator();
    }
    const files = await ClientFiles.open(this.options.clientFolder);
    this.web = new WebServer(() => this.running(), files, this.options.trustedProxies);
    // The websocket server is attached after this. It would turn an occupied port into an
    // error that nobody catches.
    const opened = await this.web.listen(port);
    this.operator.sockets.attach(this.web.server);
    return opened;
  }

  /**
   * Stops answering. The operator keeps its state, and `start` makes it reachable again. The
   * outside providers go on.
   */
  async stop(): Promise<void> {
    this.operator?.sockets.detach();
    await this.web?.close();
    this.web = undefined;
  }

  async close(): Promise<void> {
    await this.stop();
    await this.outside.close();
    this.operator?.close();
  }

  private running(): Operator {
    if (!this.operator) throw new Error('The sandbox has not started');
    return this.operator;
  }

  /** Starts with a new operator that has the first state. */
  private reset(): void {
    this.operator?.close();
    if (this.options.database !== ':memory:') {
      for (const ending of ['', '-wal', '-shm']) {
        rmSync(this.options.database + ending, { force: true });
      }
    }
    this.operator = this.openOperator();
    if (this.web) this.operator.sockets.attach(this.web.server);
  }

  private openOperator(): Operator {
    const { database, languages } = this.options;
    const operator = new Operator(database, this.outsideAddress, languages);
    operator.api.control('sandbox', 'reset', () => this.reset());
    return operator;
  }
}
