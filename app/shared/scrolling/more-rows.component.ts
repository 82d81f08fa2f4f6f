import {
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  model,
  signal,
  viewChild,
} from '@angular/core';
import { ROWS_PER_FRAME } from './first-rows';

/** The next rows wait this long. They are drawn so fast that the player would not see the spinner otherwise. */
const PAUSE_MS = 100;

/**
 * Stands below the rows of a long list, which draws only its first `shown` rows. It asks for more when
 * the player comes near the end of this list; a page can have several.
 */
@Component({
  selector: 'tq-more-rows',
  template: `
    @if (hasMore()) {
      <div #end class="end" [style.--threshold]="threshold()"></div>
      <div class="place">
        @if (isInSight()) {
          <span class="bubbles"></span>
        }
      </div>
    }
  `,
  styleUrl: './more-rows.component.css',
  host: { '[class.sideways]': 'isSideways()' },
})
export class MoreRowsComponent {
  readonly shown = model.required<number>();
  readonly all = input.required<number>();
  /** Number of rows that are added at a time. */
  readonly step = input.required<number>();
  /** Distance from the end of the list at which more rows are added, as a CSS length. */
  readonly threshold = input('10vh');
  /** For a strip, which scrolls sideways. This component is its last cell then. */
  readonly isSideways = input(false);

  /**
   * Number of rows that the list draws by itself before this component adds any. A
   * whole step, unless set.
   */
  readonly first = input<number>();
  readonly rowsPerFrame = input(ROWS_PER_FRAME);

  protected readonly hasMore = computed(
    () => this.all() > this.shown() && this.shown() >= (this.first() ?? this.step()),
  );
  /** The spinner only turns while it is visible, because it costs time in every frame. */
  protected readonly isInSight = signal(false);
  private readonly end = viewChild<ElementRef<HTMLElement>>('end');
  private frame = 0;

  constructor() {
    // Starts to observe the end anew after each step, because the end may still be visible then.
    effect((onCleanup) => {
      this.shown();
      const end = this.end()?.nativeElement;
      if (end) onCleanup(this.growInSight(end));
    });
    inject(DestroyRef).onDestroy(() => cancelAnimationFrame(this.frame));
  }

  private growInSight(end: HTMLElement): () => void {
    let timer: ReturnType<typeof setTimeout>;
    const watch = new IntersectionObserver((changes) => {
      clearTimeout(timer);
      this.isInSight.set(changes.at(-1)?.isIntersecting ?? false);
      if (!this.isInSight()) return;
      timer = setTimeout(() => this.growTo(this.shown() + this.step()), PAUSE_MS);
    });
    watch.observe(end);
    return () => {
      clearTimeout(timer);
      watch.disconnect();
    };
  }

  /** Fifty rows at once would stop the scrolling for a moment, so each frame draws a few. */
  private growTo(count: number): void {
    cancelAnimationFrame(this.frame);
    this.shown.update((shown) => Math.min(shown + this.rowsPerFrame(), count));
    if (this.shown() < count) this.frame = requestAnimationFrame(() => this.growTo(count));
  }
}
