import { Directive, ElementRef, inject } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { ViewTypeService } from '../../platform/base/view-type.service';

/** The field in which typing starts when the dialog has opened. On a phone the keyboard would hide the rest. */
@Directive({ selector: 'input[tqFirstField]' })
export class FirstFieldDirective {
  constructor() {
    const field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
    if (inject(ViewTypeService).isViewTypeMobile()) return;
    const dialog = inject(IonModalToken);
    // Not before: the kit still has to note where the focus returns to.
    dialog.addEventListener('didPresent', () => {
      // A quick player is typing somewhere already.
      if (!dialog.contains(document.activeElement)) field.focus();
    });
  }
}
