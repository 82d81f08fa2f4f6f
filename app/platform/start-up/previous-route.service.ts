import { inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { filter } from 'rxjs';

/**
 * Remembers the last two screens. A dialog that shows its own path in the address does not count, because
 * it does not navigate. This service must be created with the client, or it would miss the first screens.
 */
@Service()
export class PreviousRouteService {
  private readonly router = inject(Router);
  private readonly current = signal<string | undefined>(undefined);
  private previous: string | undefined;

  constructor() {
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        takeUntilDestroyed(),
      )
      .subscribe(({ urlAfterRedirects }) => this.follow(urlAfterRedirects));
  }

  /** Path and query with a leading "/". Templates that read it are redrawn when the player navigates. */
  getCurrentUrl(): string {
    return this.current() ?? this.router.url;
  }

  /** On the first screen after a load, it is the same as the current one. */
  getPreviousUrl(): string {
    return this.previous ?? this.getCurrentUrl();
  }

  private follow(url: string): void {
    if (url === this.current()) return;
    // A screen that was replaced is not remembered, because it only led to the next one.
    if (!this.router.currentNavigation()?.extras.replaceUrl) this.previous = this.current();
    this.current.set(url);
  }
}
