import { FormControl } from '@angular/forms';
import { tidyTyped } from './tidy-typed';

const digits = (text: string) => text.replace(/\D/g, '').replace(/^0/, '');

/** "|" is the cursor. */
it.each([
  ['12 |34', '12|34'],
  ['12|3 4', '12|34'],
  ['0|1234', '|1234'],
  ['1234x|', '1234|'],
  ['1x2|22', '12|22'],
])('leaves the cursor where the player types: %s → %s', (before, after) => {
  const field = document.createElement('input');
  document.body.append(field);
  const control = new FormControl('', { nonNullable: true });
  control.registerOnChange((text: string) => (field.value = text));
  field.value = before.replace('|', '');
  field.setSelectionRange(before.indexOf('|'), before.indexOf('|'));

  tidyTyped(field, control, digits);

  const place = field.selectionStart!;
  expect(`${field.value.slice(0, place)}|${field.value.slice(place)}`).toBe(after);
  field.remove();
});
