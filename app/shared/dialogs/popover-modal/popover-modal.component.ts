import { Component, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';

export interface FilterOption {
  value: unknown;
  /** Key of the text. */
  label: string;
}

/**
 * A list from which the player chooses one entry. The dialog returns its value as `data`
 * and its label as `role`.
 */
@Component({
  selector: 'tq-popover-modal',
  templateUrl: './popover-modal.component.html',
  styleUrl: './popover-modal.component.css',
  imports: [TranslatePipe],
})
export class PopoverModalComponent {
  private readonly dialog = inject(IonModalToken);

  readonly typeOptions = input.required<FilterOption[]>();
  readonly selectedLine = input<unknown>();

  protected choose(option: FilterOption): void {
    void this.dialog.dismiss(option.value, option.label);
  }
}
