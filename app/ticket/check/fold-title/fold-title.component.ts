import { Component, model } from '@angular/core';

/** The title of a block beside the slip. A tap on it opens or closes the block. */
@Component({
  selector: 'tq-fold-title',
  template: `
    <h2>
      <button type="button" [attr.aria-expanded]="!folded()" (click)="folded.set(!folded())">
        <ng-content />
        <i [class]="folded() ? 'icon-arrow-up' : 'icon-arrow-down'" aria-hidden="true"></i>
      </button>
    </h2>
  `,
  styleUrl: './fold-title.component.css',
})
export class FoldTitleComponent {
  readonly folded = model(false);
}
