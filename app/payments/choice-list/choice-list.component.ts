import { NgTemplateOutlet } from '@angular/common';
import { Component, ElementRef, inject, input, model, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ClickOutsideDirective } from '../../shared/events/click-outside.directive';
import { hasFocusLeft } from '../../shared/events/has-focus-left';

export interface ChoiceOption {
  key: string;
  name: string;
  /** Of a card, such as "VISA". Only known brands have a picture. */
  brand?: string;
  canBeDeleted?: boolean;
}

const pictures = ['visa', 'mastercard', 'maestro', 'dinacard'];

/**
 * A field that shows the chosen card or bank account. Its list lies over the form. With `isInline` there is no
 * field, and the list stands in the form.
 */
@Component({
  selector: 'tq-choice-list',
  templateUrl: './choice-list.component.html',
  styleUrl: './choice-list.component.css',
  host: { '(focusout)': 'closeBehind($event)', '(keydown.escape)': 'closeByKey($event)' },
  imports: [ClickOutsideDirective, NgTemplateOutlet, TranslatePipe],
})
export class ChoiceListComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly fieldId = input.required<string>();
  /** Already translated. */
  readonly label = input.required<string>();
  readonly options = input.required<ChoiceOption[]>();
  readonly chosen = input.required<ChoiceOption>();
  readonly isOpen = model(false);
  readonly isInline = input(false);
  /** Icon class of options without a picture. */
  readonly icon = input('icon-card');
  readonly choose = output<string>();
  readonly delete = output<string>();

  protected pictureOf({ brand = '' }: ChoiceOption): string | undefined {
    const name = brand.toLowerCase();
    return pictures.includes(name) ? `assets/payment/${name}.svg` : undefined;
  }

  protected take(option: ChoiceOption): void {
    this.choose.emit(option.key);
    if (!this.isInline()) this.closeList();
  }

  protected closeBehind(event: FocusEvent): void {
    if (!this.isInline() && hasFocusLeft(event)) this.isOpen.set(false);
  }

  protected closeByKey(event: Event): void {
    if (!this.isOpen() || this.isInline()) return;
    // Otherwise the key would also close the dialog around.
    event.preventDefault();
    event.stopPropagation();
    this.closeList();
  }

  /** The list goes away with the element that has the focus. */
  private closeList(): void {
    this.isOpen.set(false);
    this.host.querySelector<HTMLElement>('.field--pick')?.focus();
  }
}
