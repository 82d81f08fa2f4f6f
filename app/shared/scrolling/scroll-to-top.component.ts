import { afterNextRender, Component, DestroyRef, ElementRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { fromEvent, map } from 'rxjs';

const SCROLL_MS = 500;

/** Stands in a content area with scroll events: shows on the way up, as long as the way is long. */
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
    // The element has no place in the page before.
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
