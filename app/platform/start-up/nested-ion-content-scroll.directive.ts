import { afterNextRender, Directive, ElementRef, inject, input } from '@angular/core';

/**
 * A content area inside a scrolling parent: it scrolls itself first, then the parent goes on. The
 * screen kit stops scrolling at its own edge.
 */
@Directive({ selector: '[tqNestedIonContentScroll]' })
export class NestedIonContentScrollDirective {
  private readonly content = inject<ElementRef<HTMLIonContentElement>>(ElementRef).nativeElement;

  /** Class of the parent. */
  readonly parentClass = input.required<string>();

  constructor() {
    afterNextRender(() => void this.passOn());
  }

  private async passOn(): Promise<void> {
    if (!this.content.closest(`.${this.parentClass()}`)) return;
    const area = await this.content.getScrollElement();
    area.style.overscrollBehaviorY = 'auto';
  }
}
