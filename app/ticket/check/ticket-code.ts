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

const uuid = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i;

/** The id at the end of a scanned address. Undefined when the code is not that of a ticket. */
export function ticketUuidOf(scanned: string): string | undefined {
  const ending = scanned.slice(scanned.lastIndexOf('/') + 1);
  return uuid.test(ending) ? ending : undefined;
}
