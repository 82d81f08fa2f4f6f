import { Component, inject, input, model } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '../dialogs/dialog-title/dialog-title.component';
import type { FilterOption } from '../dialogs/popover-modal/popover-modal.component';
import { SearchedOptionsComponent } from './searched-options.component';

/** A dialog with a list that can be searched. It returns the chosen value, or null after "Cancel". */
@Component({
  selector: 'tq-popover-with-search',
  template: `
    @if (showHeader()) {
      <tq-dialog-title [heading]="title()" [result]="null" />
    }
    <tq-searched-options
      [options]="options()"
      [selected]="selectedOptionValue()"
      [listName]="title()"
      (chosen)="choose($event)"
    />
    @if (showButtons()) {
      <div class="modal-foot bank-popup-item-bank-wrapper">
        <button type="button" class="btn btn--big btn--wide" (click)="close(null)">
          {{ 'global.cancel' | translate }}
        </button>
        <button
          type="button"
          class="btn btn--main btn--big btn--wide"
          (click)="close(selectedOptionValue())"
        >
          {{ 'global.ok' | translate }}
        </button>
      </div>
    }
  `,
  styles: `
    :host {
      --field: var(--field-dialog);
    }
    .modal-foot {
      display: flex;
      flex: none;
      gap: 8px;
    }
  `,
  imports: [DialogTitleComponent, SearchedOptionsComponent, TranslatePipe],
})
export class PopoverWithSearchComponent {
  private readonly dialog = inject(IonModalToken);

  readonly title = input('');
  readonly options = input.required<FilterOption[]>();
  readonly selectedOptionValue = model<unknown>();
  readonly showHeader = input(true);
  /** Without buttons, the first tap on an option closes the dialog. */
  readonly showButtons = input(true);

  protected choose(value: unknown): void {
    this.selectedOptionValue.set(value);
    if (!this.showButtons()) this.close(value);
  }

  protected close(value: unknown): void {
    void this.dialog.dismiss(value);
  }
}
