import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { filter, merge, takeUntil, takeWhile } from 'rxjs';
import { growthOf } from '../../shared/scrolling/growth';
import { playerActs } from '../../shared/scrolling/player-acts';
import { isWayBack } from '../page-stack/is-way-back';

/** Rows that have just been drawn can still change their height, so the page is held in its place for this time. */
const settlingMs = 1000;

/**
 * How far the player has read the pages of the desktop, which are made anew when he comes from another area. Going
 * back or forward leads him there again.
 */
@Service()
export class ReadingPlaceService {
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly leaving = this.router.events.pipe(
    filter((event) => event instanceof NavigationStart),
  );
  /** By the address of the page: how far each of its `scrollers` was, in pixels. */
  private readonly left = new Map<string, number[]>();
  /** The present address and the one before. A choice in a list changes it without a navigation. */
  private addresses = [this.location.path()];
  /**
   * What scrolls the newest page, and the frame around it, which scrolls on to the footer. The page must not be held
   * when it has gone.
   */
  private scrollers: WeakRef<Element>[] = [];

  constructor() {
    this.location.onUrlChange(() => {
      this.addresses = [this.location.path(), this.addresses[0]];
    });
    this.leaving.subscribe(({ navigationTrigger }) => {
      // Going back or forward changes the address before its navigation begins.
      const address = this.addresses[navigationTrigger === 'popstate' ? 1 : 0];
      if (!this.scrollers[0]?.deref()?.checkVisibility()) return;
      const tops = this.scrollers.map((scroller) => scroller.deref()?.scrollTop ?? 0);
      this.left.set(address, tops);
    });
  }

  /** Follows the pages between the columns, except the results, which find their place by themselves. */
  followColumns(): void {
    const follow = async (page: Element | undefined) => {
      const isInColumn = page?.matches('.col-center *:not(tq-results-page)');
      const content = isInColumn && page?.querySelector('ion-content');
      if (content) this.follow(content, await content.getScrollElement());
    };
    // The page that the player is just leaving can still be there, too. The kit gives each page that is left
    // the `z-index` 100.
    const pages = document.querySelectorAll<HTMLElement>('.col-center .ion-page');
    void follow([...pages].find(({ style }) => style.zIndex !== '100'));
    const enter = ({ target }: Event) => void follow(target as Element);
    document.addEventListener('ionViewWillEnter', enter, true);
  }

  /** Call it for each new page. `scroller` is what scrolls it. */
  follow(page: Element, scroller: Element): void {
    const frame = page.closest('.DESK-main-page-wrapper');
    const scrollers = frame ? [scroller, frame] : [scroller];
    this.scrollers = scrollers.map((element) => new WeakRef(element));
    const tops = isWayBack(this.router) ? this.left.get(this.addresses[0]) : undefined;
    if (!tops?.some(Boolean)) return;
    let reachedAt = Infinity;
    // The page grows while its parts arrive.
    growthOf(page)
      .pipe(
        takeWhile(() => {
          scrollers.forEach((element, place) =>
            element.scrollTo({ top: tops[place], behavior: 'instant' }),
          );
          const isReached = scrollers.every(({ scrollTop }, place) => scrollTop >= tops[place] - 1);
          if (isReached) reachedAt = Math.min(reachedAt, Date.now());
          return Date.now() < reachedAt + settlingMs;
        }),
        takeUntil(merge(playerActs(), this.leaving)),
      )
      .subscribe();
  }
}
