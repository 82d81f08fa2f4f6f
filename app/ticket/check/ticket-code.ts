import { Validators } from '@angular/forms';

/** Allows spaces around a code, as they come with copying. They are removed before it is sent. */
const rulesFor = (code: RegExp) => [
  Validators.required,
  Validators.pattern(`\\s*${code.source}\\s*`),
];

export const ticketCodeRules = rulesFor(/[a-zA-Z\d-]{10,20}/);
export const ticketPinRules = rulesFor(/\d{4}/);
/** Express tickets have codes of any length. */
export const expressCodeRules = rulesFor(/[a-zA-Z\d-]+/);
