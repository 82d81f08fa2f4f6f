import { afterNextRender, effect, ElementRef, inject, Injector } from '@angular/core';
import { focusInView } from './focus-in-view';
import { isFocusLost } from './is-focus-lost';

/**
 * A change of what a component shows may take away the control that has the focus. The keyboard then goes on at the
 * place that `findPlace` names. Call this in the constructor of the component.
 */
export function leadFocusOn(
  shown: () => unknown,
  findPlace: (part: HTMLElement, gone: Element) => HTMLElement | null | undefined,
): void {
  const part = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const injector = inject(Injector);
  effect(() => {
    shown();
    const { activeElement } = document;
    if (!activeElement || !part.contains(activeElement)) return;
    const goOn = () => {
      const place = isFocusLost() ? findPlace(part, activeElement) : undefined;
      if (place) focusInView(place);
    };
    afterNextRender(goOn, { injector });
  });
}
