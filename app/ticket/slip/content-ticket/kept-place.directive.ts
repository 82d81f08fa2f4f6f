import { DestroyRef, Directive, ElementRef, inject } from '@angular/core';
import { merge, Subscription } from 'rxjs';
import { growthOf } from '../../../shared/scrolling/growth';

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
export function removeButtonAt(list: Element, number: number): HTMLElement | null {
  const buttons = removeButtonsIn(list);
  return buttons[Math.min(number, buttons.length - 1)] ?? null;
}

/**
 * Whoever removes several picks presses where the first "x" was. So the "x" to which the mouse or finger has come stays
 * where it is while notes about changed odds come and go, and the next one takes its place. The list scrolls for that, with
 * room below it where it needs some, until the mouse leaves it, the finger scrolls it, or something else is pressed.
 */
@Directive({ host: { '(pointerover)': 'keepPlace($event)' } })
export class KeptPlaceDirective {
  private readonly list = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private scroller: HTMLElement | null | undefined;
  private changes: Subscription | undefined;
  private button: HTMLElement | null = null;
  /** Which one it is, to find the next one when it has gone. */
  private number = 0;
  /** How far it is below the edge of what scrolls. */
  private distance = 0;
  /** How far the list stands below its own place. */
  private shift = 0;

  constructor() {
    inject(DestroyRef).onDestroy(this.letGo);
  }

  protected keepPlace({ target, pointerType }: PointerEvent): void {
    const button = (target as Element).closest<HTMLElement>(removeButton);
    this.scroller ??= scrollerOf(this.list);
    if (!button || !this.scroller?.clientHeight) return;
    this.button = button;
    this.number = removeButtonsIn(this.list).indexOf(button);
    this.measure();
    // Notes above the stake take room from what scrolls, or give it back.
    this.changes ??= merge(growthOf(this.list), growthOf(this.scroller)).subscribe(() =>
      this.scrollBack(),
    );
    // The browser would keep another part in place, such as the pick below a new note.
    this.scroller.style.overflowAnchor = 'none';
    this.scroller.addEventListener('scroll', this.measure, { passive: true });
    const end = pointerType === 'touch' ? 'pointercancel' : 'mouseleave';
    this.list.addEventListener(end, this.letGo, { once: true });
    document.addEventListener('click', this.letGoElsewhere);
  }

  private readonly measure = (): void => {
    const button = this.findButton();
    if (button) this.distance = topOf(button) + this.shift - this.scroller!.scrollTop;
    else this.letGo();
  };

  private scrollBack(): void {
    const button = this.findButton();
    if (!button) return this.letGo();
    const scroller = this.scroller!;
    const way = topOf(button) - this.distance;
    const scrollTop = Math.max(0, way);
    // At its upper end, the list cannot scroll back. It may only move down for a note that has gone, and not for a pick
    // behind which there was no other.
    const hasHeir = this.number < removeButtonsIn(this.list).length;
    this.moveDown(hasHeir ? scrollTop - way : 0);
    const height = scroller.clientHeight + scrollTop;
    // With this much room, there is surely enough to scroll. What is left over shows how much is missing without it.
    this.list.style.marginBottom = `${height}px`;
    const missing = 2 * height - scroller.scrollHeight;
    this.list.style.marginBottom = missing > 0 ? `${missing}px` : '';
    scroller.scrollTop = scrollTop;
  }

  private readonly letGoElsewhere = ({ target }: Event): void => {
    if (!(target as Element).closest(removeButton)) this.letGo();
  };

  private readonly letGo = (): void => {
    this.changes?.unsubscribe();
    this.changes = undefined;
    document.removeEventListener('click', this.letGoElsewhere);
    this.scroller?.removeEventListener('scroll', this.measure);
    this.scroller?.style.removeProperty('overflow-anchor');
    this.list.style.marginBottom = '';
    this.moveDown(0);
  };

  private moveDown(shift: number): void {
    this.shift = shift;
    // Unlike a margin, this leaves the place of the picks in the page as it is.
    this.list.style.translate = shift ? `0 ${shift}px` : '';
  }

  /** None when no pick is left, or while the phone shows the played tickets in place of the list. */
  private findButton(): HTMLElement | null {
    if (!this.button?.isConnected) this.button = removeButtonAt(this.list, this.number);
    return this.button?.offsetParent ? this.button : null;
  }
}
