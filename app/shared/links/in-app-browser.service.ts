import { inject, Service } from '@angular/core';
import { DialogService } from '../dialogs/dialog.service';
import { pageAddress } from './outside-address';

/** Opens addresses that leave the client's own screens. */
@Service()
export class InAppBrowserService {
  private readonly dialogService = inject(DialogService);

  async openExternalLinkInModal(url: string, cssClass?: string): Promise<void> {
    const file = import('../dialogs/iframe/iframe.component');
    await this.dialogService.openDialog({
      component: file.then(({ IframeComponent }) => IframeComponent),
      componentProps: { url },
      cssClass: `custom-modal ${cssClass || 'custom-modal_full-height'}`,
      htmlAttributes: { 'aria-label': pageAddress(url)?.host },
    });
  }
}
