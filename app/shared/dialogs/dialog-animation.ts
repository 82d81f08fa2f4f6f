import { createAnimation } from '@ionic/core/components';
import type { Animation } from '@ionic/core';

const travelMs = 240;

/**
 * Dialogs rise a little while they appear. The kit's own animation moves them in from below the page,
 * which takes twice as long.
 */
export const dialogEnter = (dialog: HTMLElement): Animation =>
  animate(dialog).easing('cubic-bezier(0.2, 0, 0, 1)').duration(travelMs);

export const dialogLeave = (dialog: HTMLElement): Animation =>
  animate(dialog)
    .easing('linear')
    .duration(travelMs / 2)
    .direction('reverse');

function animate(dialog: HTMLElement): Animation {
  const parts = dialog.shadowRoot ?? dialog;
  const backdrop = createAnimation()
    .addElement(parts.querySelectorAll('ion-backdrop'))
    .fromTo('opacity', 0.01, 'var(--backdrop-opacity)');
  const sheet = createAnimation()
    .addElement(parts.querySelectorAll('.modal-wrapper, .modal-shadow'))
    .fromTo('opacity', 0.01, 1)
    .fromTo('transform', 'translateY(8px)', 'none');
  return createAnimation().addElement(dialog).addAnimation([backdrop, sheet]);
}
