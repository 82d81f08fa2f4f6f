/** Number and CVV of a card stand in frames of their provider. */
const wrongFields = 'input.ng-invalid, .input-error :is(input, button, iframe)';

/**
 * A form that is sent with a fault stays as it is, and on a small screen the fault may be out of sight. So its
 * first wrong field gets the focus. One listener serves all forms.
 */
export function leadToFirstFault({ target }: Event): void {
  // The form marks its faults with the next frame. A dialog that answers it takes the focus later.
  requestAnimationFrame(() =>
    [...(target as HTMLElement).querySelectorAll<HTMLElement>(wrongFields)]
      .find((field) => field.checkVisibility())
      ?.focus(),
  );
}
