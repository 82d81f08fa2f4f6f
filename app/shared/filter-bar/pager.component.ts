import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Turns the pages of a list whose newest entries come first. */
@Component({
  selector: 'tq-pager',
  template: `
    <button
      type="button"
      class="icon-btn"
      [attr.aria-label]="newerText() | translate"
      [disabled]="!hasNewer()"
      (click)="newer.emit()"
    >
      <i class="icon-arrow-left" aria-hidden="true"></i>
    </button>
    <button
      type="button"
      class="icon-btn"
      [attr.aria-label]="olderText() | translate"
      [disabled]="!hasOlder()"
      (click)="older.emit()"
    >
      <i class="icon-arrow-right" aria-hidden="true"></i>
    </button>
  `,
  styles: `
    :host {
      display: flex;
      flex: none;
      margin-left: auto;
    }
    :disabled {
      opacity: 0.4;
    }
  `,
  imports: [TranslatePipe],
})
export class PagerComponent {
  readonly hasNewer = input.required<boolean>();
  readonly hasOlder = input.required<boolean>();
  /** Keys of the buttons' names. */
  readonly newerText = input.required<string>();
  readonly olderText = input.required<string>();
  readonly newer = output();
  readonly older = output();
}
