import { Component, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { shownCovers } from '../shown-covers';

/** The button that closes the dialog around it. The Escape key does the same. */
@Component({
  selector: 'tq-dialog-close',
  template: `
    <button
      type="button"
      class="icon-btn"
      [attr.aria-label]="'global.close' | translate"
      (click)="close()"
    >
      <i class="icon-close" aria-hidden="true" tqtest="st_simpleDialog-login-close-btn"></i>
    </button>
  `,
  styleUrl: './dialog-close.component.css',
  host: { '(document:keydown.escape)': 'closeByKey()' },
  imports: [TranslatePipe],
})
export class DialogCloseComponent {
  private readonly dialog = inject(IonModalToken);

  /** What the code that opened the dialog gets when the player closes it here. */
  readonly result = input<unknown>();

  protected close(): void {
    void this.dialog.dismiss(this.result());
  }

  /** The kit itself closes only dialogs that a tap beside them closes, too. */
  protected closeByKey(): void {
    if (!this.dialog.backdropDismiss && shownCovers().at(-1) === this.dialog) this.close();
  }
}
