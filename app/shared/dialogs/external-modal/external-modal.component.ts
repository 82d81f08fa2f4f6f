import { Component, input } from '@angular/core';
import { OutsideFrameComponent } from '../../links/outside-frame.component';
import { DialogTitleComponent } from '../dialog-title/dialog-title.component';

/** An outside page in a dialog with a title bar. */
@Component({
  selector: 'tq-external-modal',
  template: `
    <tq-dialog-title />
    <tq-outside-frame class="stats-iframe--wrapper" [url]="url()" />
  `,
  styleUrl: './external-modal.component.css',
  imports: [DialogTitleComponent, OutsideFrameComponent],
})
export class ExternalModalComponent {
  readonly url = input.required<string>();
}
