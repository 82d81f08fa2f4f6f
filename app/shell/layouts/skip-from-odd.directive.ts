import { afterNextRender, DestroyRef, Directive, ElementRef, inject, input } from '@angular/core';

/**
 * Lets the keyboard go to the ticket right from the odd that it has chosen, because hundreds of others can follow
 * it. The next Tab leads to a copy of this button that skips the matches.
 */
@Directive({ selector: '[tqSkipFromOdd]' })
export class SkipFromOddDirective {
  /** Selector of the element around the button in which the odds stand. */
  readonly area = input.required<string>({ alias: 'tqSkipFromOdd' });

  private readonly button = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private copy?: HTMLElement;

  constructor() {
    const left = new AbortController();
    inject(DestroyRef).onDestroy(() => {
      left.abort();
      this.copy?.remove();
    });
    afterNextRender(() => {
      // With a listener in the template, Angular would check the whole page after each tap.
      this.button.closest<HTMLElement>(this.area())!.addEventListener(
        'click',
        ({ detail, target }) => {
          const isByKeyboard = detail === 0;
          const odd = isByKeyboard && (target as Element).closest('.odd-btn');
          if (odd) this.placeAfter(odd);
        },
        { signal: left.signal },
      );
    });
  }

  private placeAfter(odd: Element): void {
    this.copy?.remove();
    const copy = (this.copy = this.button.cloneNode(true) as HTMLElement);
    copy.hidden = false;
    copy.classList.add('skip--odd');
    copy.addEventListener('focus', () => stayInside(copy));
    copy.addEventListener('click', (tap) => {
      // The row would take it for a tap on the odd.
      tap.stopPropagation();
      this.button.click();
    });
    odd.after(copy);
  }
}

const focusRingPx = 4;

/** The row cuts off what reaches beyond its end. */
function stayInside({ offsetParent, offsetLeft, offsetWidth, style }: HTMLElement): void {
  const room = offsetParent!.clientWidth - offsetLeft - offsetWidth - focusRingPx;
  style.translate = `${Math.min(0, room)}px`;
}
