import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { provideTranslateService } from '@ngx-translate/core';
import { FieldMessages } from '../../platform/account/field-messages';
import { FieldInputDirective } from './field-input.directive';
import { FormFieldComponent } from './form-field.component';

@Component({
  template: `
    <tq-form-field
      fieldId="city"
      label="City"
      [control]="city"
      [message]="messages.get('city')"
      [faultTexts]="{ required: 'missing' }"
    >
      <input tqFieldInput [formControl]="city" />
    </tq-form-field>
  `,
  imports: [FieldInputDirective, FormFieldComponent, ReactiveFormsModule],
})
class FormComponent {
  readonly city = new FormControl('', Validators.required);
  readonly messages = new FieldMessages();
}

async function showForm() {
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const fixture = TestBed.createComponent(FormComponent);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const seen = async () => {
    await fixture.whenStable();
    const input = element.querySelector('input')!;
    const line = element.querySelector(`#${input.getAttribute('aria-describedby')!}`)!;
    return { isWrong: input.ariaInvalid === 'true', text: line.textContent.trim() };
  };
  return { ...fixture.componentInstance, seen };
}

const star = '*\u00a0';

it.each<[string, (form: FormComponent) => void, { isWrong: boolean; text: string }]>([
  ['nothing before the player was there', () => undefined, { isWrong: false, text: '' }],
  [
    'what is missing once he has left',
    ({ city }) => city.markAsTouched(),
    { isWrong: true, text: `${star}missing` },
  ],
  [
    'at once what is wrong with a text that he has not written',
    ({ city }) => {
      city.setValue('Atlantis');
      city.setErrors({ sunken: true });
    },
    { isWrong: true, text: `${star}registration.check_field` },
  ],
  [
    'that something is wrong when there is no text about the fault',
    ({ city }) => {
      city.setValue('Atlantis');
      city.setErrors({ sunken: true });
      city.markAsTouched();
    },
    { isWrong: true, text: `${star}registration.check_field` },
  ],
  [
    "the operator's words as plain text",
    ({ city, messages }) => {
      city.setValue('Atlantis');
      messages.replace({ city: 'No <b>such</b> city' });
    },
    { isWrong: true, text: `${star}No <b>such</b> city` },
  ],
  [
    "the operator's words beside the fault that he has found",
    ({ city, messages }) => {
      city.setValue('Atlantis');
      messages.set('city', 'Taken');
      city.setErrors({ notAvailable: true });
    },
    { isWrong: true, text: `${star}Taken` },
  ],
  [
    "what is missing rather than the operator's older words",
    ({ city, messages }) => {
      messages.set('city', 'Taken');
      city.markAsTouched();
    },
    { isWrong: true, text: `${star}missing` },
  ],
])('shows %s', async (_, happens, shown) => {
  const { seen, ...form } = await showForm();

  happens(form);

  expect(await seen()).toEqual(shown);
});
