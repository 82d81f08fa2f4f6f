import { afterNextRender, Directive, ElementRef, inject, input } from '@angular/core';

/**
 * For a content area inside a parent that scrolls too. First the area scrolls, and at its end the parent
 * goes on. The screen kit alone would stop at the end of the area.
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
