import { Component, effect, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { DialogCloseComponent } from '../dialog-close/dialog-close.component';
import { nameDialog } from '../name-dialog';

/** Title bar with the closing button. It also names the dialog for assistive technology. */
@Component({
  selector: 'tq-dialog-title',
  template: `
    <div class="custom-modal--title" tqtest="st_simpleDialog-login">
      <h2>{{ heading() }}</h2>
      <tq-dialog-close [result]="result()" />
    </div>
  `,
  styleUrl: './dialog-title.component.css',
  imports: [DialogCloseComponent],
})
export class DialogTitleComponent {
  readonly heading = input('');
  /** What the code that opened the dialog gets when the player closes it here. */
  readonly result = input<unknown>();

  constructor() {
    const dialog = inject(IonModalToken);
    effect(() => nameDialog(dialog, this.heading()));
  }
}
