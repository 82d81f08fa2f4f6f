/*
 * Shows one content page in a dialog and closes the dialog when the router starts to navigate.
 * Link and address go unchanged to the inner component, which chooses between them.
 */
import { Component, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { filter } from 'rxjs';
import { DialogTitleComponent } from '../../../shared/dialogs/dialog-title/dialog-title.component';
import { ExternalLinkComponent } from './external-link.component';

/** The dialog around a single page of the content site. */
@Component({
  selector: 'tq-external-single-modal',
  template: `
    <tq-dialog-title />
    <div class="text scroll-y">
      <tq-external-link [link]="link()" [url]="url()" />
    </div>
  `,
  styles: `
    .text {
      /* Keeps the dialog from growing when the text arrives. */
      min-height: min(400px, 60vh);
      padding: 4px 20px 20px;
    }
  `,
  imports: [DialogTitleComponent, ExternalLinkComponent],
})
export class ExternalSingleModalComponent {
  readonly link = input.required<string>();
  readonly url = input<string>();

  /**
   * The subscription belongs in the constructor, because `takeUntilDestroyed()` without an
   * argument needs an injection context. Listening to the start of a navigation closes the dialog
   * at once, even if that navigation is cancelled later.
   */
  constructor() {
    const dialog = inject(IonModalToken);
    // A link in the text opens its page under the dialog.
    inject(Router)
      .events.pipe(
        filter((event) => event instanceof NavigationStart),
        takeUntilDestroyed(),
      )
      .subscribe(() => void dialog.dismiss());
  }
}
