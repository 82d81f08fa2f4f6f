import { inject, signal } from '@angular/core';
import { DialogService, type DialogOptions } from '../../../shared/dialogs/dialog.service';
import { ModalsHelperService } from '../../../shared/dialogs/modals-helper.service';
import { playerText } from '../../../shared/player-text';
import type { PickerItem } from './picker-modal.component';

/** Opens the wheels in which the player chooses the values of fields, one at a time. Create it in a field. */
export class FieldWheels<Field extends string> {
  private readonly text = playerText();
  private readonly modalsHelperService = inject(ModalsHelperService);
  private readonly dialogService = inject(DialogService);

  private readonly opened = signal<Field | null>(null);
  readonly openedField = this.opened.asReadonly();

  /** When there are no items, because their list has not arrived, the player can try again. */
  async chooseItem(
    field: Field,
    title: string,
    readItems: () => Promise<PickerItem[]>,
  ): Promise<string | undefined> {
    const chosen = await this.open<PickerItem>(field, async () => {
      let items = await readItems();
      while (items.length === 0) {
        if (!(await this.wantsToTryAgain())) return undefined;
        items = await readItems();
      }
      return {
        component: import('./picker-modal.component').then((file) => file.PickerModalComponent),
        componentProps: { title: this.text(title), items },
      };
    });
    return chosen?.value;
  }

  /** Returns the date as "yyyy-MM-dd". */
  chooseDate(field: Field, title: string): Promise<string | undefined> {
    return this.open(field, async () => ({
      component: import('./datetime-modal.component').then((file) => file.DatetimeModalComponent),
      componentProps: { title: this.text(title) },
    }));
  }

  private async open<T>(
    field: Field,
    prepare: () => Promise<DialogOptions | undefined>,
  ): Promise<T | undefined> {
    if (this.opened()) return undefined;
    this.opened.set(field);
    try {
      const options = await prepare();
      if (!options) return undefined;
      const dialog = await this.modalsHelperService.openCustomModal({
        ...options,
        cssClass: 'custom-modal finish-registration--modal-wheel',
      });
      return (await dialog.onDidDismiss<T>()).data;
    } finally {
      this.opened.set(null);
    }
  }

  private async wantsToTryAgain(): Promise<boolean> {
    const alert = await this.dialogService.openAlert({
      header: this.text('global.error'),
      message: this.text('account.no_answer'),
      buttons: [
        { text: this.text('global.close'), role: 'cancel' },
        { text: this.text('global.try_again'), role: 'confirm' },
      ],
    });
    return (await alert.onDidDismiss()).role === 'confirm';
  }
}
