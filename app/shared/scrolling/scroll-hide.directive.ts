import { Directive, effect, ElementRef, inject, input, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { DomController } from '@ionic/angular/dom-controller';
import type { IonContent } from '@ionic/angular/ion-content';
import { filter, fromEvent, merge, Observable, switchMap } from 'rxjs';

export interface ScrollHideConfig {
  /** The style property that moves a footer. */
  cssProperty: string;
  /** Height of the bar in pixels. Without it, a footer is measured. */
  maxValue?: number;
  type: 'HEADER' | 'FOOTER';
}

/** A content area of the kit, or a plain element that emits the kit's scroll events. */
export type ScrollContent = IonContent | HTMLElement;

/** Near the end of the page a bar always counts as hidden, because it would cover the last rows. */
const endZonePx = 150;

/**
 * Follows the scrolling of a page. A footer slides away when the player scrolls down and returns when he
 * scrolls up. A header does not move; `showFab` tells when it counts as hidden.
 */
@Directive({ selector: '[scrollHide]' })
export class ScrollHideDirective {
  private readonly bar = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly domController = inject(DomController);

  readonly scrollHide = input<ScrollHideConfig>();
  readonly scrollContent = input<ScrollContent>();
  readonly showFab = output<boolean>();

  private lastPosition = 0;
  private hidden: boolean | undefined;

  constructor() {
    effect((onCleanup) => {
      const [config, content] = [this.scrollHide(), this.scrollContent()];
      if (config && content) onCleanup(this.follow(config, content));
    });
    inject(Router)
      .events.pipe(
        filter((event) => event instanceof NavigationEnd),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.setHidden(false));
  }

  private follow(config: ScrollHideConfig, content: ScrollContent): () => void {
    const started = scrollEvents(content, 'ionScrollStart')
      .pipe(switchMap(() => scrollElement(content)))
      .subscribe((area) => {
        config.maxValue ??= this.bar.offsetHeight;
        this.lastPosition = area.scrollTop;
      });
    const moved = merge(scrollEvents(content, 'ionScroll'), scrollEvents(content, 'ionScrollEnd'))
      .pipe(switchMap(() => scrollElement(content)))
      .subscribe((area) => this.domController.write(() => this.update(config.maxValue ?? 0, area)));
    return () => {
      started.unsubscribe();
      moved.unsubscribe();
    };
  }

  private update(maxValue: number, area: HTMLElement): void {
    const position = Math.max(0, area.scrollTop);
    const delta = position - this.lastPosition;
    this.lastPosition = position;
    if (position <= maxValue) this.setHidden(false);
    else if (delta !== 0) {
      const nearEnd = innerHeight + position + endZonePx > area.scrollHeight;
      this.setHidden(delta > 0 || nearEnd);
    }
  }

  private setHidden(hidden: boolean): void {
    // Each event redraws the page that listens, so only changes are emitted.
    if (hidden === this.hidden) return;
    this.hidden = hidden;
    const config = this.scrollHide();
    if (config?.type === 'FOOTER') {
      const offset = hidden ? config.maxValue : 0;
      this.bar.style.setProperty(config.cssProperty, `translate3d(0, ${offset}px, 0)`);
    }
    this.showFab.emit(hidden);
  }
}

function scrollEvents(
  content: ScrollContent,
  name: 'ionScrollStart' | 'ionScroll' | 'ionScrollEnd',
): Observable<unknown> {
  return content instanceof HTMLElement ? fromEvent(content, name) : content[name];
}

async function scrollElement(content: ScrollContent): Promise<HTMLElement> {
  return 'getScrollElement' in content ? content.getScrollElement() : content;
}
