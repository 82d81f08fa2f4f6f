import { Component, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { reportFirstScreen } from '../after-first-screen';

/** Stands in the place of matches or leagues that did not come. */
@Component({
  selector: 'tq-not-loaded',
  template: `
    <i class="icon-alert" aria-hidden="true"></i>
    <p>{{ 'offer.not_loaded' | translate }}</p>
    <button type="button" class="btn btn--quiet" (click)="tryAgain.emit()">
      {{ 'global.try_again' | translate }}
    </button>
  `,
  host: { class: 'empty', role: 'alert' },
  imports: [TranslatePipe],
})
export class NotLoadedComponent {
  readonly tryAgain = output();

  constructor() {
    reportFirstScreen();
  }
}
