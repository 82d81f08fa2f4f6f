import { Validators } from '@angular/forms';

const codeCharacters = Validators.pattern(/^[a-zA-Z\d-]+$/);

export const ticketCodeRules = [
  Validators.required,
  Validators.minLength(10),
  Validators.maxLength(20),
  codeCharacters,
];
export const ticketPinRules = [Validators.required, Validators.pattern(/^\d{4}$/)];
/** Express tickets have codes of any length. */
export const expressCodeRules = [Validators.required, codeCharacters];

const uuid = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i;

/** The id at the end of a scanned address; nothing when the code belongs to something else. */
export function ticketUuidOf(scanned: string): string | undefined {
  const ending = scanned.slice(scanned.lastIndexOf('/') + 1);
  return uuid.test(ending) ? ending : undefined;
}
