import { Service } from '@angular/core';
import { defer, finalize, Observable } from 'rxjs';

/** Tells whether a reload of the client would interrupt the player. */
@Service()
export class UnfinishedWorkService {
  private readonly holders: (() => boolean)[] = [];
  private unanswered = 0;

  exists(): boolean {
    return this.unanswered > 0 || this.holders.some((hasWork) => hasWork());
  }

  /** For services that keep something that the player has begun, such as a filled slip. */
  register(hasWork: () => boolean): void {
    this.holders.push(hasWork);
  }

  /** For requests that may change something, such as a balance. A reload should not interrupt them. */
  follow<T>(request: Observable<T>): Observable<T> {
    return defer(() => {
      this.unanswered++;
      return request.pipe(finalize(() => this.unanswered--));
    });
  }
}
