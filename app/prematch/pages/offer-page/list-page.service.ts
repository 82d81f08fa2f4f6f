import { Service, signal } from '@angular/core';

/**
 * Offer pages that wait in the page stack would all draw the matches on display. Only the last one that
 * was shown does, so that the way back from a match finds its list as it was.
 */
@Service()
export class ListPageService {
  private readonly page = signal<object | undefined>(undefined);

  take(page: object): void {
    this.page.set(page);
  }

  leave(page: object): void {
    if (this.page() === page) this.page.set(undefined);
  }

  isTakenBy(page: object): boolean {
    return this.page() === page;
  }
}
