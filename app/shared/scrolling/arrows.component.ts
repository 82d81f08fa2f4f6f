import { Component, effect, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

type ArrowState = 'show' | 'hide';

/**
 * Two buttons that scroll a horizontal strip by one step. Each is hidden when nothing
 * more follows on its side.
 */
@Component({
  selector: 'tq-arrows',
  templateUrl: './arrows.component.html',
  styleUrl: './arrows.component.css',
  imports: [TranslatePipe],
})
export class ArrowsComponent {
  readonly element = input<HTMLElement>();
  readonly step = input(150);

  protected readonly showLeftArrow = signal<ArrowState>('hide');
  protected readonly showRightArrow = signal<ArrowState>('show');

  constructor() {
    effect((onCleanup) => {
      const strip = this.element();
      if (!strip) return;
      const update = () => this.updateArrows(strip);
      const size = new ResizeObserver(update);
      size.observe(strip);
      // Long strips grow piece by piece. An observer reports anew what it begins to observe, after the layout.
      const content = new MutationObserver(() => {
        size.unobserve(strip);
        size.observe(strip);
      });
      content.observe(strip, { childList: true });
      strip.addEventListener('scroll', update, { passive: true });
      onCleanup(() => {
        size.disconnect();
        content.disconnect();
        strip.removeEventListener('scroll', update);
      });
    });
  }

  protected scrollLeft(): void {
    this.scroll(-this.step());
  }

  protected scrollRight(): void {
    this.scroll(this.step());
  }

  private scroll(distance: number): void {
    const strip = this.element();
    if (!strip) return;
    strip.scrollLeft += distance;
    this.updateArrows(strip);
  }

  private updateArrows(strip: HTMLElement): void {
    const more = strip.scrollWidth - strip.clientWidth > strip.scrollLeft + 1;
    this.showRightArrow.set(more ? 'show' : 'hide');
    this.showLeftArrow.set(strip.scrollLeft > 0 ? 'show' : 'hide');
  }
}
