import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { textOf } from '../../../platform/base/configuration/settings';
import { NativeBridge } from '../../../platform/native/native-bridge';
import { UtilsService } from '../../../shared/platform-checks/utils.service';
import type { ProviderPage } from '../pay-in-flow.service';
import { cardPageScript } from './card-page-script';

/** Card page in a window of the application. */
@Service()
export class PaytenWindowService {
  private readonly nativeBridge = inject(NativeBridge);
  private readonly utilsService = inject(UtilsService);
  private readonly translateService = inject(TranslateService);

  open(address: string, encryptedData: string): ProviderPage {
    const opening = this.openWindow();
    const close = () => void opening.then((page) => page.close());
    const left = opening.then(
      (page) =>
        new Promise<void>((resolve) => {
          page.on('exit', () => {
            page.close();
            resolve();
          });
          const submitForm = () => {
            page.off('loadstop', submitForm);
            void page.executeScript(cardPageScript(address, encryptedData));
          };
          page.on('loadstop', submitForm);
        }),
    );
    return { left, close };
  }

  private openWindow() {
    const caption = this.translateService.instant('global.close') as string;
    return this.nativeBridge.openWindow(textOf('paytenRedirectionPageUrl'), '_blank', {
      location: 'yes',
      clearcache: 'yes',
      hardwareback: 'no',
      hideurlbar: 'yes',
      hidenavigationbuttons: 'yes',
      ...(this.utilsService.isPlatformIos() && { closebuttoncaption: caption }),
    });
  }
}
