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

/** A list that has just opened is still finding its place. */
const settlingMs = 1000;

/** Lets its items travel when their set or order has changed. */
@Component({
  // Its value names the class of the travelling items.
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: '[tq-transition-group]',
  template: '<ng-content />',
  // Items measure their places from here: what moves the whole group is no travel.
  styles: ':host { position: relative; }',
})
export class TransitionGroupComponent {
  readonly classPrefix = input.required<string>({ alias: 'tq-transition-group' });
  private readonly items = contentChildren(TransitionGroupItemDirective);
  private isSettled = false;

  constructor() {
    const settling = setTimeout(() => (this.isSettled = true), settlingMs);
    // An item that grows, by a message say, pushes the others to places of which nobody tells.
    let measuring: ReturnType<typeof setTimeout> | undefined;
    const sizes = new ResizeObserver(() => {
      clearTimeout(measuring);
      // After the frame, which need not wait for it.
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
      // Items that join at the end move nobody.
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
    // The browser must have seen them there, or there is nothing to travel.
    void document.body.offsetHeight;
    for (const { item } of moved) item.travel(`${this.classPrefix()}-move`);
  }
}
