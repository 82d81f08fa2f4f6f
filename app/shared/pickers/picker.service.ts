import { inject, Service } from '@angular/core';
import { DialogService } from '../dialogs/dialog.service';
import type { FilterOption } from '../dialogs/popover-modal/popover-modal.component';

/** Lets the player choose one of many options in a dialog with a search field. */
@Service()
export class PickerService {
  private readonly dialogService = inject(DialogService);

  /** Undefined when the player keeps what he has. */
  async choose<T>(
    title: string,
    options: (FilterOption & { value: T })[],
    selectedOptionValue: T,
  ): Promise<T | undefined> {
    const file = import('./popover-with-search.component');
    const dialog = await this.dialogService.openDialog({
      component: file.then(({ PopoverWithSearchComponent }) => PopoverWithSearchComponent),
      componentProps: { title, options, selectedOptionValue },
      cssClass: 'custom-modal--bank-popup',
    });
    const { data } = await dialog.onDidDismiss<T | null>();
    return data ?? undefined;
  }
}
