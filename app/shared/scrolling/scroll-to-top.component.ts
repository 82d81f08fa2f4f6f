import { afterNextRender, Component, DestroyRef, ElementRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { fromEvent, map } from 'rxjs';

const SCROLL_MS = 500;

/**
 * A button that leads back to the top of a long page. It appears when the player scrolls up far from the
 * top. Put it into a content area with scroll events.
 */
@Component({
  selector: 'tq-scroll-to-top',
  template: `
    @if (isShown()) {
      <button type="button" class="btn" (click)="goToTop()">
        <i class="icon-default-sm icon-arrow-up" aria-hidden="true"></i>
        {{ 'offer.top' | translate }}
      </button>
    }
  `,
  styleUrl: './scroll-to-top.component.css',
  host: { slot: 'fixed' },
  imports: [TranslatePipe],
})
export class ScrollToTopComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly minimum = window.innerHeight / 2;

  protected readonly isShown = signal(false);

  constructor() {
    const destroyRef = inject(DestroyRef);
    // Before the first render the element has no parent, which is the content area.
    afterNextRender(() => this.follow(destroyRef));
  }

  protected goToTop(): void {
    void this.content.scrollToTop(SCROLL_MS);
  }

  private get content(): HTMLIonContentElement {
    return this.element.parentElement as HTMLIonContentElement;
  }

  private follow(destroyRef: DestroyRef): void {
    let former = 0;
    fromEvent<CustomEvent<{ scrollTop: number }>>(this.content, 'ionScroll')
      .pipe(
        map(({ detail }) => detail.scrollTop),
        takeUntilDestroyed(destroyRef),
      )
      .subscribe((top) => {
        this.isShown.set(top < former && top >= this.minimum);
        former = top;
      });
  }
}
