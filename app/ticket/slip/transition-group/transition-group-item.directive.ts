import { Directive, ElementRef, inject } from '@angular/core';

interface Place {
  left: number;
  top: number;
}

/** An element that travels to its new place when the group around it changes. */
@Directive({ selector: '[tq-transition-group-item]' })
export class TransitionGroupItemDirective {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private place?: Place;
  private endMove?: () => void;

  /** Remembers where the element stands now, and tells how far away it stood before. */
  measure(): Place {
    // Not its place on the screen: scrolling is no move.
    const { offsetLeft: left, offsetTop: top } = this.element;
    const before = this.place ?? { left, top };
    this.place = { left, top };
    return { left: before.left - left, top: before.top - top };
  }

  /** Puts the element back where it stood. */
  shift({ left, top }: Place): void {
    this.endMove?.();
    const { style } = this.element;
    style.transitionDuration = '0s';
    style.transform = `translate(${left}px, ${top}px)`;
  }

  /** Lets go of it, so that it travels to where it belongs. */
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
