import {
  afterRenderEffect,
  Component,
  contentChildren,
  DestroyRef,
  ElementRef,
  inject,
  input,
  untracked,
} from '@angular/core';
import { TransitionGroupItemDirective } from './transition-group-item.directive';

/** While a list opens, its items still find their places. That must not be animated. */
const settlingMs = 1000;

/** Animates its items when they change their order, or when some are added or removed. */
@Component({
  // The value of this attribute is the beginning of the class for moving items.
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: '[tq-transition-group]',
  template: '<ng-content />',
  // The items measure their places relative to this element. When the whole group moves, they do not.
  styles: ':host { position: relative; }',
})
export class TransitionGroupComponent {
  readonly classPrefix = input.required<string>({ alias: 'tq-transition-group' });
  private readonly items = contentChildren(TransitionGroupItemDirective);
  private isSettled = false;

  constructor() {
    const settling = setTimeout(() => (this.isSettled = true), settlingMs);
    // When an item grows, for example by a message, the others move too. They are measured again then,
    // because no other event reports it.
    let measuring: ReturnType<typeof setTimeout> | undefined;
    const sizes = new ResizeObserver(() => {
      clearTimeout(measuring);
      // Runs after the frame, so that the frame does not wait for it.
      measuring = setTimeout(() => this.items().forEach((item) => item.measure()));
    });
    sizes.observe(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement);
    inject(DestroyRef).onDestroy(() => {
      clearTimeout(settling);
      clearTimeout(measuring);
      sizes.disconnect();
    });
    let before: readonly TransitionGroupItemDirective[] = [];
    afterRenderEffect(() => {
      const items = this.items();
      // Items that are added at the end do not move the others.
      const hasMoves = before.some((item, place) => item !== items[place]);
      before = items;
      if (hasMoves && this.isSettled) untracked(() => this.animate(items));
    });
  }

  private animate(items: readonly TransitionGroupItemDirective[]): void {
    const moved = items
      .map((item) => ({ item, distance: item.measure() }))
      .filter(({ distance }) => distance.left !== 0 || distance.top !== 0);
    if (moved.length === 0) return;
    for (const { item, distance } of moved) item.shift(distance);
    // Reading the height makes the browser draw the items at their former places. Otherwise there
    // would be no animation.
    void document.body.offsetHeight;
    for (const { item } of moved) item.travel(`${this.classPrefix()}-move`);
  }
}
