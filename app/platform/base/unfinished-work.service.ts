import { Service } from '@angular/core';
import { defer, finalize, Observable } from 'rxjs';

/** Knows what a new start of the client would interrupt. */
@Service()
export class UnfinishedWorkService {
  private readonly holders: (() => boolean)[] = [];
  private unanswered = 0;

  exists(): boolean {
    return this.unanswered > 0 || this.holders.some((hasWork) => hasWork());
  }

  /** For whoever keeps something that the player has begun. */
  register(hasWork: () => boolean): void {
    this.holders.push(hasWork);
  }

  /** For a request that may change something, such as a balance. */
  follow<T>(request: Observable<T>): Observable<T> {
    return defer(() => {
      this.unanswered++;
      return request.pipe(finalize(() => this.unanswered--));
    });
  }
}
