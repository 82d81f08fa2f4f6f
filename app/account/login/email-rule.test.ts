/*
 * Puts each sample into a FormControl and reads its valid flag, so the required and the pattern
 * check are tested together.
 */
import { FormControl } from '@angular/forms';
import { emailRules, newEmailRules } from './email-rule';

// "a@" fails since the pattern wants a separate first and last character before the @, "milica.@"
// since the last one must be a letter or digit.
it.each([
  { email: 'ab@sorvanqwel.example', valid: true },
  { email: 'milica.djordjevic+kvote_1@mail.co.rs', valid: true },
  { email: '', valid: false },
  { email: 'a@sorvanqwel.example', valid: false },
  { email: '.milica@sorvanqwel.example', valid: false },
  { email: 'milica.@sorvanqwel.example', valid: false },
  { email: 'Milica@sorvanqwel.example', valid: false },
  { email: 'milica@sorvanqwel', valid: false },
  { email: 'milica@sorvanqwel.e', valid: false },
  { email: 'milica@sorvanqwel.ex4mple', valid: false },
  { email: 'milica@@sorvanqwel.example', valid: false },
])('"$email" is an address: $valid', ({ email, valid }) => {
  expect(new FormControl(email, emailRules).valid).toBe(valid);
});

// A single letter, an "ć" or a quoted name with a space passes here, while double dots and
// capitals outside quotes stay refused.
it.each([
  { email: 'a@sorvanqwel.example', valid: true },
  { email: 'ana.ilić+kvote@mail.co.rs', valid: true },
  { email: '"ana ilic"@mail.co.rs', valid: true },
  { email: 'ana..ilic@mail.co.rs', valid: false },
  { email: 'ana ilic@mail.co.rs', valid: false },
  { email: 'Ana@mail.co.rs', valid: false },
  { email: 'ana@mail', valid: false },
])('"$email" can be registered: $valid', ({ email, valid }) => {
  expect(new FormControl(email, newEmailRules).valid).toBe(valid);
});
