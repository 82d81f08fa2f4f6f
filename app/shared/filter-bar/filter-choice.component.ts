import { booleanAttribute, Component, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogService } from '../dialogs/dialog.service';
import {
  FilterOption,
  PopoverModalComponent,
} from '../dialogs/popover-modal/popover-modal.component';
import { playerText } from '../player-text';

/** One choice of a filter: a row of buttons, or a field that opens the list of options. */
@Component({
  selector: 'tq-filter-choice',
  templateUrl: './filter-choice.component.html',
  styleUrl: './filter-choice.component.css',
  imports: [TranslatePipe],
})
export class FilterChoiceComponent<Option extends FilterOption> {
  private readonly text = playerText();
  private readonly dialogService = inject(DialogService);

  /** Key of the text that says what is chosen here. */
  readonly caption = input.required<string>();
  readonly options = input.required<Option[]>();
  /** The value of the chosen option. */
  readonly selected = input<unknown>();
  /** What the field shows; without it the label of the chosen option, or of the first one. */
  readonly label = input<string>();
  readonly hasButtons = input(false, { transform: booleanAttribute });
  /** Class for the side on which the list opens. */
  readonly side = input('left');
  readonly chosen = output<Option>();

  protected shownLabel(): string {
    const options = this.options();
    const selected = options.find(({ value }) => value === this.selected());
    return this.label() ?? (selected ?? options.at(0))?.label ?? '';
  }

  protected async openPopoverModal(): Promise<void> {
    const typeOptions = this.options();
    const dialog = await this.dialogService.openDialog({
      component: PopoverModalComponent,
      componentProps: { typeOptions, selectedLine: this.selected() },
      cssClass: `custom-modal--filter-select ${this.side()}`,
      htmlAttributes: { 'aria-label': this.text(this.caption()) },
    });
    const { data } = await dialog.onDidDismiss<unknown>();
    const option = typeOptions.find(({ value }) => value === data);
    if (option) this.chosen.emit(option);
  }
}
