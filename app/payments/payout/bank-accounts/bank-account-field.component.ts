import { Component, DestroyRef, inject, input, OnInit } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { typedDigits } from '../../../platform/base/figures/typed-digits';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { FieldInputDirective } from '../../../shared/fields/field-input.directive';
import { FormFieldComponent } from '../../../shared/fields/form-field.component';
import { tidyTyped } from '../../../shared/fields/tidy-typed';
import { UnsentTextsService } from '../../../shared/fields/unsent-texts.service';

/** Until then, the phone's keyboard has opened and covers a part of the page. */
const keyboardOpensMs = 300;

/** The field for the number of a bank account. People write it with spaces or dashes, which do not stay in it. */
@Component({
  selector: 'tq-bank-account-field',
  template: `
    <tq-form-field
      marksRight
      [fieldId]="fieldId()"
      [label]="'* ' + ('profile.details_bank_account' | translate) + ':'"
      [control]="control()"
      [faultTexts]="{
        required: 'profile.limits.enter-value',
        pattern: 'withdrawal.account_digits_only',
        maxlength: 'withdrawal.account_digits_only',
        wrongNumber: 'global.error_bank_account_number',
      }"
    >
      <input
        #field
        tqFieldInput
        inputmode="numeric"
        autocomplete="off"
        [formControl]="control()"
        [placeholder]="'withdrawal_request.error_bank_account_not_be_empty' | translate"
        [readOnly]="isLocked()"
        (input)="preventCharacters(field)"
        (keydown.enter)="$event.preventDefault()"
        (focus)="scrollToInput($event)"
      />
    </tq-form-field>
  `,
  imports: [FieldInputDirective, FormFieldComponent, ReactiveFormsModule, TranslatePipe],
})
export class BankAccountFieldComponent implements OnInit {
  private readonly destroyRef = inject(DestroyRef);
  private readonly unsentTextsService = inject(UnsentTextsService);
  private readonly viewTypeService = inject(ViewTypeService);

  readonly fieldId = input.required<string>();
  readonly control = input.required<FormControl<string>>();
  /** While the number is being sent. */
  readonly isLocked = input(false);

  ngOnInit(): void {
    const typed = () => this.control().value;
    const unsent = this.unsentTextsService.restore(this.fieldId(), this.destroyRef, typed);
    if (unsent) this.control().setValue(unsent);
  }

  protected preventCharacters(field: HTMLInputElement): void {
    tidyTyped(field, this.control(), typedDigits);
  }

  protected scrollToInput({ target }: Event): void {
    if (!this.viewTypeService.isViewTypeMobile()) return;
    setTimeout(
      () => (target as HTMLElement).scrollIntoView({ block: 'center', behavior: 'smooth' }),
      keyboardOpensMs,
    );
  }
}
