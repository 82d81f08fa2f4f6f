import { Component, input, model } from '@angular/core';

/** A heading of the side tree that opens and closes the section below it. */
@Component({
  selector: 'tq-tree-section',
  template: `
    @if (showAll()) {
      <button
        type="button"
        class="tree-section"
        [attr.aria-expanded]="isOpen()"
        (click)="isOpen.set(!isOpen())"
      >
        <i class="icon-default-sm" [class]="icon()" aria-hidden="true"></i>
        <span class="ellipsis" [class.skeleton]="!heading()">{{ heading() }}</span>
        <i
          class="icon-default-sm"
          [class]="isOpen() ? 'icon-arrow-up' : 'icon-arrow-down'"
          aria-hidden="true"
        ></i>
      </button>
    } @else {
      <div class="tree-section" [title]="heading()">
        <i class="icon-default-sm" [class]="icon()" aria-hidden="true"></i>
      </div>
    }
  `,
})
export class TreeSectionComponent {
  /** Empty while it is loading. */
  readonly heading = input.required<string>();
  readonly icon = input.required<string>();
  /** False while the pinned tree is a strip of icons. */
  readonly showAll = input(false);
  readonly isOpen = model.required<boolean>();
}
