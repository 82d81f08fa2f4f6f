import {
  Component,
  computed,
  effect,
  ElementRef,
  input,
  model,
  signal,
  viewChild,
} from '@angular/core';

/** Long enough to see that more rows come. */
const PAUSE_MS = 100;

/**
 * Stands below the rows of a long list, which draws only the first `shown` ones of all. A page can have
 * several such lists: each grows when the player comes to its own end.
 */
@Component({
  selector: 'tq-more-rows',
  template: `
    @if (hasMore()) {
      <div #end class="end" [style.height]="threshold()"></div>
      <div class="place">
        @if (isInSight()) {
          <span class="bubbles"></span>
        }
      </div>
    }
  `,
  styleUrl: './more-rows.component.css',
})
export class MoreRowsComponent {
  readonly shown = model.required<number>();
  readonly all = input.required<number>();
  /** So many rows join the list at a time. */
  readonly step = input.required<number>();
  /** How near its end the player must come, as a height. */
  readonly threshold = input('10vh');

  /** Rows that come by themselves: a whole step, unless the list begins with fewer. */
  readonly first = input<number>();

  protected readonly hasMore = computed(
    () => this.all() > this.shown() && this.shown() >= (this.first() ?? this.step()),
  );
  /** A spinner out of sight would still be turned with every frame. */
  protected readonly isInSight = signal(false);
  private readonly end = viewChild<ElementRef<HTMLElement>>('end');

  constructor() {
    // Made anew after each step, since the end may still be in sight then.
    effect((onCleanup) => {
      this.shown();
      const end = this.end()?.nativeElement;
      if (end) onCleanup(this.growInSight(end));
    });
  }

  private growInSight(end: HTMLElement): () => void {
    let timer: ReturnType<typeof setTimeout>;
    const watch = new IntersectionObserver((changes) => {
      clearTimeout(timer);
      this.isInSight.set(changes.at(-1)?.isIntersecting ?? false);
      if (!this.isInSight()) return;
      timer = setTimeout(() => this.shown.update((count) => count + this.step()), PAUSE_MS);
    });
    watch.observe(end);
    return () => {
      clearTimeout(timer);
      watch.disconnect();
    };
  }
}
