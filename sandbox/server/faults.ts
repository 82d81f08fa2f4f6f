import type { ServerResponse } from 'node:http';
import { setTimeout as wait } from 'node:timers/promises';
import { Refusal } from './api.ts';

interface Fault {
  path: string;
  /** For pages of the content site, which all have the same path. */
  slug?: string;
  times: number;
  delay: number;
  /** Status of the answer. 0 breaks the connection. Without a status the request is only delayed. */
  status?: number;
}

/** Makes the next requests of a path slow or lets them fail, and records which paths were requested. */
export class Faults {
  private faults: Fault[] = [];
  private readonly asked: string[] = [];

  plan(fault: Fault): void {
    this.faults.push(fault);
  }

  requests(): string[] {
    return [...this.asked];
  }

  /** Waits and refuses as planned. Returns true when the connection was broken. */
  async hit({ pathname, searchParams }: URL, response: ServerResponse): Promise<boolean> {
    this.asked.push(pathname);
    if (this.asked.length > 1000) this.asked.shift();
    const fault = this.faults.find(
      ({ path, slug }) =>
        pathname.startsWith(path) && (slug === undefined || slug === searchParams.get('slug')),
    );
    if (!fault) return false;
    fault.times--;
    this.faults = this.faults.filter((planned) => planned.times > 0);
    await wait(fault.delay);
    if (fault.status) throw new Refusal(fault.status, 'Refused as planned');
    if (fault.status === 0) response.destroy();
    return fault.status === 0;
  }
}
