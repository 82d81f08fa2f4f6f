import { Component, inject, input, output } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { textOf } from '../../platform/base/configuration/settings';
import type { JackpotWinEvent } from '../../platform/casino/jackpot-records';
import { nameDialog } from '../../shared/dialogs/name-dialog';
import { UtilsService } from '../../shared/platform-checks/utils.service';
import { JackpotDigitsComponent } from './jackpot-digits.component';
import { JackpotLogoComponent } from './jackpot-logo.component';
import { JackpotNotificationsService } from './jackpot-notifications.service';

/** The congratulation for a won jackpot. A tap anywhere closes it. */
@Component({
  selector: 'tq-jackpot-win-modal',
  templateUrl: './jackpot-win-modal.component.html',
  styleUrls: ['./jackpots.css', './jackpot-win-modal.component.css'],
  host: { '(click)': 'close()', '[class]': 'jackpotEvent().key' },
  imports: [JackpotDigitsComponent, JackpotLogoComponent, TranslatePipe],
})
export class JackpotWinModalComponent {
  private readonly jackpotNotificationsService = inject(JackpotNotificationsService);

  readonly jackpotEvent = input.required<JackpotWinEvent>();
  /** For screens that show it without a dialog. */
  readonly closed = output();

  protected readonly currency = GlobalConfig.ccyForDisplay;
  protected readonly isIosBrowser = inject(UtilsService).isIosBrowserMobile();
  /** Where the video and the sound are. Without it, a still picture is shown. */
  protected readonly media = textOf('ovix2FaceUrl');

  constructor() {
    const dialog = inject(IonModalToken, { optional: true });
    const name = inject(TranslateService).instant('global.congratulations') as string;
    if (dialog) nameDialog(dialog, name);
  }

  protected close(): void {
    this.closed.emit();
    void this.jackpotNotificationsService.tryClosingModal();
  }
}
