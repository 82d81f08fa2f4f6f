import {
  afterNextRender,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  Injector,
} from '@angular/core';
import { isByKeyboard } from '../../../shared/events/is-by-keyboard';

/** What scrolls the picks: a part of the column on the desktop, the page on the phone. On an upright terminal, nothing. */
const scrollerOf = (list: Element): HTMLElement | null | undefined =>
  list.closest<HTMLElement>('.room') ??
  list.closest('ion-content')?.shadowRoot?.querySelector('[part="scroll"]');

/** Its place in the page, however that is scrolled, and without the way that it may still travel. */
const topOf = (part: Element | null): number =>
  part instanceof HTMLElement ? part.offsetTop + topOf(part.offsetParent) : 0;

const removeButton = '.ticket-tip .icon-btn';

export const removeButtonsIn = (list: Element): HTMLElement[] => [
  ...list.querySelectorAll<HTMLElement>(removeButton),
];

/** When it has gone, this is the next one. */
export function removeButtonAt(list: Element, number: number): HTMLElement | undefined {
  const buttons = removeButtonsIn(list);
  return buttons[Math.min(number, buttons.length - 1)];
}

/**
 * Keeps the picks where the player sees them. Near the end of the list, a browser would move them when one is removed, or
 * when a note above the stake comes or goes.
 */
@Directive({ host: { '(click)': 'bringNext($event)' } })
export class KeptPlaceDirective {
  private readonly list = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private scroller: HTMLElement | null | undefined;
  /** How far the player has scrolled. */
  private place = 0;

  constructor() {
    const sizes = new ResizeObserver(this.follow);
    inject(DestroyRef).onDestroy(() => {
      sizes.disconnect();
      document.removeEventListener('click', this.leave);
    });
    afterNextRender(() => {
      this.scroller = scrollerOf(this.list);
      if (!this.scroller) return;
      this.scroller.style.overflowAnchor = 'none';
      this.scroller.addEventListener('scroll', this.follow, { passive: true });
      sizes.observe(this.scroller);
      sizes.observe(this.list);
      document.addEventListener('click', this.leave);
    });
  }

  private readonly follow = (): void => {
    const { clientHeight, scrollHeight, scrollTop } = this.scroller!;
    const isAtEnd = scrollTop + clientHeight > scrollHeight - 1;
    // Whoever scrolls back leaves the end. So it was the browser.
    if (isAtEnd && scrollTop < this.place && removeButtonAt(this.list, 0))
      return this.stayAt(this.place);
    this.place = scrollTop;
    const room = parseFloat(this.list.style.marginBottom);
    if (scrollTop + clientHeight + room <= scrollHeight) this.endRoom();
  };

  /** Whoever removes several picks presses where the first "x" was, so the next one is scrolled there. */
  protected bringNext(press: MouseEvent): void {
    const button = (press.target as Element).closest<HTMLElement>(removeButton);
    if (!button || !this.scroller || isByKeyboard(press)) return;
    const number = removeButtonsIn(this.list).indexOf(button);
    const distance = topOf(button) - this.scroller.scrollTop;
    const bring = () => {
      const next = removeButtonAt(this.list, number);
      this.stayAt(next ? topOf(next) - distance : 0);
    };
    afterNextRender(bring, { injector: this.injector });
  }

  /** With room below the list, where it is too short to be scrolled this far. */
  private stayAt(place: number): void {
    const scroller = this.scroller!;
    const needed = Math.max(0, place) + scroller.clientHeight;
    // With this much room, there is surely enough. What is left over tells how much is missing without it.
    this.list.style.marginBottom = `${needed}px`;
    const missing = 2 * needed - scroller.scrollHeight;
    this.list.style.marginBottom = missing > 0 ? `${missing}px` : '';
    scroller.scrollTop = place;
    this.place = scroller.scrollTop;
  }

  /** Whoever presses something else removes no more picks. */
  private readonly leave = ({ target }: Event): void => {
    if (this.list.style.marginBottom && !(target as Element).closest(removeButton)) this.endRoom();
  };

  private endRoom(): void {
    this.list.style.marginBottom = '';
    this.place = this.scroller!.scrollTop;
  }
}
