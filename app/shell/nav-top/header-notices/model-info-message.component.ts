import { Component, input, output } from '@angular/core';

/** One line under the header, with a button when there is something to do. */
@Component({
  selector: 'tq-model-info-message',
  template: `
    <i class="icon-info" aria-hidden="true"></i>
    <span class="text">{{ infoMessageText() }}</span>
    @if (infoMessageButtonText(); as text) {
      <button
        type="button"
        class="btn btn--main"
        [attr.aria-disabled]="disableButton()"
        (click)="disableButton() || infoButtonClicked.emit()"
      >
        {{ text }}
      </button>
    }
  `,
  styleUrl: './info-message.css',
})
export class ModelInfoMessageComponent {
  readonly infoMessageText = input('');
  readonly infoMessageButtonText = input('');
  /** The button keeps the focus, so that a closing dialog can give it back. */
  readonly disableButton = input(false);
  readonly infoButtonClicked = output();
}
