import { inject, Injector, Service } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { ToolbarService } from '../../platform/start-up/toolbar.service';
import { partForPress } from '../../shared/dialogs/belong-to-page';
import { DialogService } from '../../shared/dialogs/dialog.service';

/**
 * Opens the target of a tapped slot or tile, or says why there is none. It serves all
 * screens that show them.
 */
@Service()
export class ToolbarHandlerService {
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);
  private readonly toolbarService = inject(ToolbarService);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly navController = inject(NavController);
  private readonly dialogService = inject(DialogService);

  init(): void {
    this.toolbarService.navigateObservable().subscribe((address) => void this.follow(address));
    this.toolbarService
      .getAlertSubject()
      .subscribe((alert) => void this.dialogService.openAlert({ ...alert, buttons: ['OK'] }));
  }

  /** A path of the client begins with the player's language. Any other address has been written by the operator. */
  private async follow(address: string): Promise<void> {
    if (address.startsWith(`${this.localeStateService.getLocale()}/`)) {
      await this.navController.navigateForward(address);
      return;
    }
    const file = await partForPress(this.router, import('../../shared/links/nav.service'));
    if (file) this.injector.get(file.NavService).openLink(address, 'browser');
  }
}
