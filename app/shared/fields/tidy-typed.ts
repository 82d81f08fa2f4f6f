import type { FormControl } from '@angular/forms';

/**
 * Corrects a text while the player types it. The browser would put the cursor at the end, also when he edits in
 * the middle.
 */
export function tidyTyped(
  field: HTMLInputElement,
  control: FormControl<string>,
  tidy: (text: string) => string,
): void {
  const { value: typed, selectionStart } = field;
  const tidied = tidy(typed);
  if (tidied === typed) return;
  control.setValue(tidied);
  // Behind the cursor stands the same as before, except for what was dropped there.
  let place = tidied.length;
  for (const sign of [...typed.slice(selectionStart ?? typed.length)].reverse()) {
    if (sign.toLowerCase() === tidied[place - 1]?.toLowerCase()) place--;
  }
  field.setSelectionRange(place, place);
}
