import { Directive, ElementRef, inject } from '@angular/core';

interface Place {
  left: number;
  top: number;
}

/** An element that moves smoothly to its new place when the group around it changes. */
@Directive({ selector: '[tq-transition-group-item]' })
export class TransitionGroupItemDirective {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private place?: Place;
  private endMove?: () => void;

  /** Stores the current place of the element, and returns how far away it was before. */
  measure(): Place {
    // The place within the group, not on the screen: scrolling does not count as a move.
    const { offsetLeft: left, offsetTop: top } = this.element;
    const before = this.place ?? { left, top };
    this.place = { left, top };
    return { left: before.left - left, top: before.top - top };
  }

  /** Shows the element at its former place. */
  shift({ left, top }: Place): void {
    this.endMove?.();
    const { style } = this.element;
    style.transitionDuration = '0s';
    style.transform = `translate(${left}px, ${top}px)`;
  }

  /** Lets the element move from its former place to its new one. */
  travel(moveClass: string): void {
    const { classList, style } = this.element;
    const end = (event?: TransitionEvent) => {
      if (event && (event.target !== this.element || !event.propertyName.endsWith('transform'))) {
        return;
      }
      this.element.removeEventListener('transitionend', end);
      classList.remove(moveClass);
      this.endMove = undefined;
    };
    classList.add(moveClass);
    style.transform = style.transitionDuration = '';
    this.element.addEventListener('transitionend', end);
    this.endMove = end;
  }
}
