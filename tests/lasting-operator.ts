import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { Sandbox as SandboxServer } from '../sandbox/sandbox.ts';
import { control, type Sandbox } from './client.ts';

/** An operator with a database on the disk, which can be closed and started again. */
export class LastingOperator {
  private readonly folder = mkdtempSync(join(tmpdir(), 'operator-'));
  private server: SandboxServer | undefined;

  /** Starts the operator, again if it is running, with everything that it has stored. */
  async start(): Promise<Sandbox> {
    await this.server?.close();
    const database = join(this.folder, 'operator.sqlite');
    this.server = new SandboxServer({ database, clientFolder: this.folder });
    const address = `http://localhost:${await this.server.start(0)}`;
    return {
      address,
      outsideAddress: this.server.outsideAddress,
      control: (verb, body = {}) => control(address, verb, body),
    } as Sandbox;
  }

  async remove(): Promise<void> {
    await this.server?.close();
    rmSync(this.folder, { recursive: true });
  }
}
