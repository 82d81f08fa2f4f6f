/*
 * Asks whether the visitor wants the app or stays in the browser, stores the answer through the
 * helpers for the app offer, and closes. Both ways must dismiss the dialog, because the greeting
 * waits for that before it shows its picture.
 */
import { Component, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { InAppBrowserService } from '../../shared/links/in-app-browser.service';
import { rememberDownload, rememberRefusal } from './app-offer';

/** Offers the Android app to visitors of the web client. */
@Component({
  selector: 'tq-download-modal',
  templateUrl: './download-modal.component.html',
  styleUrl: './download-modal.component.css',
  imports: [TranslatePipe],
})
export class DownloadModalComponent {
  private readonly dialog = inject(IonModalToken);
  private readonly inAppBrowserService = inject(InAppBrowserService);

  /** Address of the app's package. */
  readonly address = input.required<string>();

  /**
   * The press itself counts as the download: from then on the stored mark keeps the offer from
   * coming again in this browser.
   */
  protected download(): void {
    void this.inAppBrowserService.openExternalLinkInCurrentTab(this.address());
    rememberDownload();
    void this.dialog.dismiss();
  }

  /**
   * Stores the present time, so the offer rests for 86,400,000 ms, which is one day.
   */
  protected stayInBrowser(): void {
    rememberRefusal();
    void this.dialog.dismiss();
  }
}
