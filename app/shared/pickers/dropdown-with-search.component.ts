import {
  afterNextRender,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  input,
  model,
  output,
} from '@angular/core';
import type { FilterOption } from '../dialogs/popover-modal/popover-modal.component';
import { SearchedOptionsComponent } from './searched-options.component';

/** A drop-down list that can be searched. The page around it decides when it opens and closes. */
@Component({
  selector: 'tq-dropdown-with-search',
  template: `
    <tq-searched-options
      class="custom-input--floating-popup--list"
      [options]="options()"
      [selected]="selectedOptionValue()"
      [listName]="title()"
      (chosen)="choose($event)"
    />
  `,
  styleUrl: './dropdown-with-search.component.css',
  imports: [SearchedOptionsComponent],
})
export class DropdownWithSearchComponent {
  readonly options = input.required<FilterOption[]>();
  readonly selectedOptionValue = model<unknown>();
  /** Comes back with each choice, so that one handler can serve several lists. */
  readonly type = input<unknown>();
  /** Names the list for assistive technology. */
  readonly title = input('');
  readonly handleChange = output<{ optionValue: unknown; type: unknown }>();

  constructor() {
    const list = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const opener = document.activeElement;
    afterNextRender(() => list.querySelector('input')?.focus());
    inject(DestroyRef).onDestroy(() => {
      // The list has taken the focus with it, unless the player has already moved on.
      if (document.activeElement === document.body) (opener as HTMLElement | null)?.focus();
    });
  }

  protected choose(optionValue: unknown): void {
    this.selectedOptionValue.set(optionValue);
    this.handleChange.emit({ optionValue, type: this.type() });
  }
}
