import { Component, CUSTOM_ELEMENTS_SCHEMA, effect, inject, input, signal } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import type { PickerColumnChangeEventDetail } from '@ionic/core';
import { defineCustomElement as definePicker } from '@ionic/core/components/ion-picker.js';
import { defineCustomElement as defineColumn } from '@ionic/core/components/ion-picker-column.js';
import { defineCustomElement as defineOption } from '@ionic/core/components/ion-picker-column-option.js';
import { closeOnLogout } from '../../../shared/dialogs/close-on-logout';
import { nameDialog } from '../../../shared/dialogs/name-dialog';
import { WheelBarComponent } from './wheel-bar.component';

export interface PickerItem {
  text: string;
  value: string;
}

definePicker();
defineColumn();
defineOption();

/** A wheel from which the player chooses one item. The dialog returns the item. */
@Component({
  selector: 'tq-picker-modal',
  template: `
    <tq-wheel-bar (confirm)="confirm()" (leave)="leave()" />
    <ion-picker>
      <ion-picker-column [ariaLabel]="title()" [value]="chosen()" (ionChange)="take($event)">
        <ion-picker-column-option disabled>--</ion-picker-column-option>
        <!-- The first countries stand in the list twice, so an item is known by its place. -->
        @for (item of items(); track $index) {
          <ion-picker-column-option [value]="$index">{{ item.text }}</ion-picker-column-option>
        }
      </ion-picker-column>
    </ion-picker>
  `,
  imports: [WheelBarComponent],
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
})
export class PickerModalComponent {
  private readonly dialog = inject(IonModalToken);

  /** Names the dialog for assistive technology. */
  readonly title = input('');
  readonly items = input<PickerItem[]>([]);

  protected readonly chosen = signal(0);

  constructor() {
    closeOnLogout();
    effect(() => nameDialog(this.dialog, this.title()));
  }

  protected take({ detail }: CustomEvent<PickerColumnChangeEventDetail>): void {
    if (typeof detail.value === 'number') this.chosen.set(detail.value);
  }

  protected confirm(): void {
    void this.dialog.dismiss(this.items()[this.chosen()]);
  }

  protected leave(): void {
    void this.dialog.dismiss();
  }
}
