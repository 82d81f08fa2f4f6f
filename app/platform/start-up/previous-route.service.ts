import { inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { filter } from 'rxjs';

/**
 * Remembers the screens, not the addresses: a dialog that shows a path of its own does not navigate
 * and does not count. Created with the client, or it would miss the first screens.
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

  /** Path and query with a leading "/". Templates that read it follow the player. */
  getCurrentUrl(): string {
    return this.current() ?? this.router.url;
  }

  /** The same as the current one on the first screen after a load. */
  getPreviousUrl(): string {
    return this.previous ?? this.getCurrentUrl();
  }

  private follow(url: string): void {
    if (url === this.current()) return;
    // A screen that was replaced in place was only a stop on the way.
    if (!this.router.currentNavigation()?.extras.replaceUrl) this.previous = this.current();
    this.current.set(url);
  }
}
