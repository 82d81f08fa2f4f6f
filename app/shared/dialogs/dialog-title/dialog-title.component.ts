import { Component, effect, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { DialogCloseComponent } from '../dialog-close/dialog-close.component';

/** Title bar with the closing button. It also names the dialog for assistive technology. */
@Component({
  selector: 'tq-dialog-title',
  template: `
    <div class="custom-modal--title" tqtest="st_simpleDialog-login">
      <h2 class="ellipsis">{{ heading() }}</h2>
      <tq-dialog-close [result]="result()" />
    </div>
  `,
  styleUrl: './dialog-title.component.css',
  imports: [DialogCloseComponent],
})
export class DialogTitleComponent {
  private readonly dialog = inject(IonModalToken);

  readonly heading = input('');
  /** What the opener gets when the player closes the dialog here. */
  readonly result = input<unknown>();

  constructor() {
    effect(() => this.nameDialog(this.heading()));
  }

  /** The element with the dialog role stands inside the kit's element, out of reach of an id. */
  private nameDialog(name: string): void {
    const dialog = this.dialog.shadowRoot?.querySelector('[role="dialog"]');
    if (name) dialog?.setAttribute('aria-label', name);
  }
}
