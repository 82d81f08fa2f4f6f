import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { toClockTime, toDayAndMonth } from '../../../platform/base/local-time';
import { ParameterStore } from '../../../platform/base/parameter-store';
import type { PlayedTicket } from '../../../platform/ticket/played-ticket';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { ModalsHelperService } from '../../../shared/dialogs/modals-helper.service';
import { InAppBrowserService } from '../../../shared/links/in-app-browser.service';
import { pageAddress } from '../../../platform/base/outside-address';
import { ticketKind } from './ticket-kind';

/** The head of a played ticket: its code, when it was placed, and its state. */
@Component({
  selector: 'tq-played-head',
  templateUrl: './played-head.component.html',
  styleUrls: ['../ticket-status.css', './played-head.component.css'],
  imports: [TranslatePipe],
})
export class PlayedHeadComponent {
  private readonly dialogService = inject(DialogService);
  private readonly modalsHelperService = inject(ModalsHelperService);
  private readonly translateService = inject(TranslateService);
  private readonly inAppBrowserService = inject(InAppBrowserService);

  readonly ticket = input.required<PlayedTicket>();
  readonly isExpress = input(false);

  protected readonly hasQrCode =
    Number(ParameterStore.getParameterValue('PRINT_UIS_QR_GENERATION')) === 1;
  protected readonly kind = computed(() => ticketKind(this.ticket().ticketStatusSystem));
  protected readonly contestAddress = computed(
    () => pageAddress(this.ticket().extContestRegUrl ?? '')?.href,
  );
  protected readonly placed = computed(() => {
    const { creationDate } = this.ticket();
    const year = String(new Date(creationDate).getFullYear()).slice(-2);
    return { day: `${toDayAndMonth(creationDate)}/${year}`, time: toClockTime(creationDate) };
  });

  protected showQrCode(): void {
    const qrUrl = this.ticket().uisQrUrl;
    if (!qrUrl) return this.tellNoQrCode();
    void this.modalsHelperService.openCustomModal({
      component: import('../../../shared/dialogs/qr-modal/qr-modal.component').then(
        ({ QrModalComponent }) => QrModalComponent,
      ),
      componentProps: { qrUrl },
      cssClass: 'qr--modal custom-modal',
    });
  }

  protected openContest(address: string): void {
    void this.inAppBrowserService.openInNewTab(address);
  }

  private tellNoQrCode(): void {
    void this.dialogService.openAlert({
      header: this.translateService.instant('global.error') as string,
      message: this.translateService.instant('qr_code.no_qr_code_available') as string,
      buttons: ['OK'],
    });
  }
}
