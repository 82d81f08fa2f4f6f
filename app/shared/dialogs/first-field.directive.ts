import { Directive, ElementRef, inject } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { ViewTypeService } from '../../platform/base/page/view-type.service';

/**
 * The field that gets the focus when its dialog has opened. Not on phones, where the
 * keyboard would hide the rest, and not outside a dialog.
 */
@Directive({ selector: 'input[tqFirstField]' })
export class FirstFieldDirective {
  constructor() {
    const field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
    if (inject(ViewTypeService).isViewTypeMobile()) return;
    const dialog = inject(IonModalToken, { optional: true });
    // Setting the focus earlier would change where the kit returns it when the dialog closes.
    dialog?.addEventListener('didPresent', () => {
      // The player may already be typing in another field.
      if (!dialog.contains(document.activeElement)) field.focus();
    });
  }
}
