import { Component, computed, ElementRef, inject, input, model, output } from '@angular/core';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import type { FilterOption } from '../../shared/dialogs/popover-modal/popover-modal.component';
import { hasFocusLeft } from '../../shared/events/has-focus-left';
import { DropdownWithSearchComponent } from '../../shared/pickers/dropdown-with-search.component';
import { PickerService } from '../../shared/pickers/picker.service';
import { ChoiceFieldComponent } from './choice-field.component';

/**
 * A field for one of many options, which can be searched: on a phone in a dialog, elsewhere in a list below
 * the field.
 */
@Component({
  selector: 'tq-searched-choice',
  template: `
    <tq-choice-field
      [fieldId]="fieldId()"
      [label]="label()"
      [text]="text()"
      [icon]="isMobile ? 'icon-plus' : isOpen() ? 'icon-arrow-up' : 'icon-arrow-down'"
      [isOpen]="isOpen()"
      [disabled]="disabled()"
      (choose)="isMobile ? openDialog() : openList()"
    />
    @if (isOpen()) {
      <tq-dropdown-with-search
        [title]="title()"
        [options]="options()"
        [selectedOptionValue]="selected()"
        (handleChange)="take($event.optionValue)"
      />
    }
  `,
  styles: `
    :host {
      display: block;
      position: relative;
      min-width: 0;
    }
    /* Lies over what follows, so that nothing moves when it opens. */
    tq-dropdown-with-search {
      position: absolute;
      z-index: 5;
      inset: calc(100% + 4px) 0 auto;
    }
  `,
  host: {
    '(document:click)': 'closeAfter($event)',
    '(focusout)': 'closeBehind($event)',
    '(keydown.escape)': 'isOpen.set(false)',
  },
  imports: [ChoiceFieldComponent, DropdownWithSearchComponent],
})
export class SearchedChoiceComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly pickerService = inject(PickerService);
  protected readonly isMobile = inject(ViewTypeService).isViewTypeMobile();

  readonly fieldId = input.required<string>();
  readonly label = input.required<string>();
  /** Names the list. */
  readonly title = input.required<string>();
  readonly options = input.required<FilterOption[]>();
  readonly selected = input<unknown>();
  readonly disabled = input(false);
  /** Whether a second tap on the field closes the list. */
  readonly toggles = input(true);
  readonly isOpen = model(false);
  readonly choose = output<string>();

  protected readonly text = computed(
    () => this.options().find(({ value }) => value === this.selected())?.label ?? '',
  );

  protected async openDialog(): Promise<void> {
    if (!this.options().length) return;
    const value = await this.pickerService.choose(this.title(), this.options(), this.selected());
    if (value) this.choose.emit(value as string);
  }

  protected openList(): void {
    this.isOpen.update((isOpen) => !isOpen || !this.toggles());
  }

  protected take(value: unknown): void {
    this.isOpen.set(false);
    this.choose.emit(value as string);
  }

  /** Not `tqClickOutside`, which lets the first click pass: here that is the one that should close the list. */
  protected closeAfter(click: MouseEvent): void {
    if (!click.composedPath().includes(this.element)) this.isOpen.set(false);
  }

  protected closeBehind(event: FocusEvent): void {
    if (hasFocusLeft(event)) this.isOpen.set(false);
  }
}
