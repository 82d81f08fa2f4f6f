import { Component, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { DialogTitleComponent } from '../../../shared/dialogs/dialog-title/dialog-title.component';

/** The code of a saved ticket, which is paid at a betting shop. All texts are translated. */
@Component({
  selector: 'tq-express-ticket-modal',
  template: `
    <tq-dialog-title [heading]="title()" />
    <div class="modal-body scroll-y">
      <p>{{ confirmMessage() }}</p>
      <p>{{ confirmCode() }}</p>
      <p class="code">{{ ticketCode() }}</p>
      <button type="button" class="btn btn--big btn--main btn--wide" (click)="close()">OK</button>
    </div>
  `,
  styleUrl: './express-ticket-modal.component.css',
  imports: [DialogTitleComponent],
})
export class ExpressTicketModalComponent {
  private readonly dialog = inject(IonModalToken);

  readonly title = input('');
  readonly confirmMessage = input('');
  readonly confirmCode = input('');
  readonly ticketCode = input('');

  protected close(): void {
    void this.dialog.dismiss();
  }
}
