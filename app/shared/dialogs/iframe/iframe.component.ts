import { Component, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { OutsideFrameComponent } from '../../links/outside-frame.component';
import { DialogCloseComponent } from '../dialog-close/dialog-close.component';

/** An outside page in a dialog without a title bar. It closes when the page leads back to this client. */
@Component({
  selector: 'tq-iframe',
  template: `
    <tq-dialog-close class="custom-modal--close-no-toolbar" />
    <tq-outside-frame [url]="url()" (handback)="close($event)" />
  `,
  styleUrl: './iframe.component.css',
  imports: [DialogCloseComponent, OutsideFrameComponent],
})
export class IframeComponent {
  private readonly dialog = inject(IonModalToken);

  readonly url = input.required<string>();

  protected close(handBack: Event): void {
    handBack.preventDefault();
    void this.dialog.dismiss();
  }
}
