import { Component, input, model } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** A heading of the side tree that opens and closes the section below it. */
@Component({
  selector: 'tq-tree-section',
  template: `
    @if (showAll()) {
      <button
        type="button"
        class="tree-section"
        [attr.aria-expanded]="isOpen()"
        [attr.aria-label]="heading() ? null : ('global.please_wait' | translate)"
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
  imports: [TranslatePipe],
})
export class TreeSectionComponent {
  /** Empty while it is loading. */
  readonly heading = input.required<string>();
  readonly icon = input.required<string>();
  /** False while the pinned tree is a strip of icons. */
  readonly showAll = input(false);
  readonly isOpen = model.required<boolean>();
}
