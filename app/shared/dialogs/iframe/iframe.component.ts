import { Component, input } from '@angular/core';
import { OutsideFrameComponent } from '../../links/outside-frame.component';
import { DialogCloseComponent } from '../dialog-close/dialog-close.component';

/** An outside page in a dialog without a title bar. */
@Component({
  selector: 'tq-iframe',
  template: `
    <tq-dialog-close class="custom-modal--close-no-toolbar" />
    <tq-outside-frame [url]="url()" />
  `,
  styleUrl: './iframe.component.css',
  imports: [DialogCloseComponent, OutsideFrameComponent],
})
export class IframeComponent {
  readonly url = input.required<string>();
}
