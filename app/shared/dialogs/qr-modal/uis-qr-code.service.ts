import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { isOne } from '../../../platform/base/configuration/settings';
import { DialogService } from '../dialog.service';
import { ModalsHelperService } from '../modals-helper.service';

/** Shows the QR code under which the authority finds a ticket. */
@Service()
export class UisQrCodeService {
  private readonly dialogService = inject(DialogService);
  private readonly modalsHelperService = inject(ModalsHelperService);
  private readonly translateService = inject(TranslateService);

  /** Whether the operator's tickets have such codes. */
  get isOn(): boolean {
    return isOne('PRINT_UIS_QR_GENERATION');
  }

  /** `qrUrl` is the address in the code. Without one the player is told that there is none. */
  open(qrUrl: string | undefined): void {
    if (qrUrl) {
      void this.modalsHelperService.openCustomModal({
        component: import('./qr-modal.component').then(({ QrModalComponent }) => QrModalComponent),
        componentProps: { qrUrl },
        cssClass: 'qr--modal custom-modal',
      });
      return;
    }
    void this.dialogService.openAlert({
      header: this.translateService.instant('global.error') as string,
      message: this.translateService.instant('qr_code.no_qr_code_available') as string,
      buttons: ['OK'],
    });
  }
}
