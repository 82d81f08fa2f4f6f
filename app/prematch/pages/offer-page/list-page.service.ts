import { Service, signal } from '@angular/core';

/**
 * Several offer pages can be alive in the page stack, and each would draw the listed matches.
 * Only the page that was shown last draws them. So the player who comes back from a match finds
 * the list as he left it.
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
