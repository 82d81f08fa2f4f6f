/*
 * Shows an address as a QR code in a dialog, above it the provider's message while the status is
 * PENDING and a hint to scan otherwise. The opener passes everything in through inputs. The dialog
 * closes on logout, and its dismissal can lead the player back home.
 */
import { Component, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { HomeNavigationToken } from '../../../platform/base/page/home-navigation';
import { closeOnLogout } from '../../../shared/dialogs/close-on-logout';
import { DialogTitleComponent } from '../../../shared/dialogs/dialog-title/dialog-title.component';
import { ServerTextDirective } from '../../../shared/markup/server-text.directive';
import { QrCodeComponent } from '../../../shared/qr-code/qr-code.component';

/** The address of the outside provider as a code, with which the player goes on on his phone. */
@Component({
  selector: 'tq-blinking-registration',
  template: `
    <tq-dialog-title [heading]="'fast_registration' | translate" />
    <div class="modal-body scroll-y">
      @if (blinkingStatus() === 'PENDING') {
        <p [tqServerText]="blinkingMessage()"></p>
      } @else {
        <p>{{ 'incode.info.scan_qr' | translate }}</p>
      }
      @if (blinkingUrl(); as url) {
        <tq-qr-code [value]="url" [width]="512" />
      }
    </div>
  `,
  styles: `
    .modal-body {
      justify-items: center;
    }
    p {
      color: var(--ink-muted);
      text-align: center;
    }
  `,
  imports: [DialogTitleComponent, QrCodeComponent, ServerTextDirective, TranslatePipe],
})
export class BlinkingRegistrationComponent {
  readonly blinkingUrl = input<string>();
  readonly blinkingStatus = input<string>();
  readonly blinkingMessage = input<string>();
  readonly goToHomepageOnClose = input(false);

  constructor() {
    closeOnLogout();
    const homeNavigation = inject(HomeNavigationToken);
    // Both tokens are injected here because `inject` works while the constructor runs, not later
    // in the callback of the promise.
    void inject(IonModalToken)
      .onDidDismiss()
      .then(() => {
        // The input is read at the dismissal, since in the constructor it would still have its
        // default of false.
        if (this.goToHomepageOnClose()) void homeNavigation.goHome('back');
      });
  }
}
