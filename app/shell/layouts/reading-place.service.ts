import { inject, Service } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { filter, merge, Observable, take, takeUntil, takeWhile } from 'rxjs';
import { playerActs } from '../../shared/scrolling/player-acts';

/**
 * How far the player has read the pages of the desktop that are made anew each time. Going back or forward leads him
 * there again.
 */
@Service()
export class ReadingPlaceService {
  private readonly router = inject(Router);
  private readonly leaving = this.router.events.pipe(
    filter((event) => event instanceof NavigationStart),
  );
  /** By the address of the page, in pixels. */
  private readonly left = new Map<string, number>();

  /** Call it for each new page. `scroller` is what scrolls it. */
  follow(page: Element, scroller: Element, isWayBack: boolean): void {
    const { url } = this.router;
    const top = isWayBack ? (this.left.get(url) ?? 0) : 0;
    this.leaving.pipe(take(1)).subscribe(() => this.left.set(url, scroller.scrollTop));
    if (top === 0) return;
    // The page grows while its text and pictures arrive.
    growthOf(page)
      .pipe(
        takeWhile(() => {
          scroller.scrollTo({ top, behavior: 'instant' });
          return scroller.scrollTop < top - 1;
        }),
        takeUntil(merge(playerActs(), this.leaving)),
      )
      .subscribe();
  }
}

const growthOf = (element: Element): Observable<void> =>
  new Observable((changes) => {
    const observer = new ResizeObserver(() => changes.next());
    observer.observe(element);
    return () => observer.disconnect();
  });
