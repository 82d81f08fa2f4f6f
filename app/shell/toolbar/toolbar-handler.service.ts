import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ToolbarNavigationEvent } from '../../platform/start-up/toolbar-item';
import { ToolbarService } from '../../platform/start-up/toolbar.service';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { InAppBrowserService } from '../../shared/links/in-app-browser.service';

/**
 * Opens the target of a tapped slot or tile, or says why there is none. It serves all
 * screens that show them.
 */
@Service()
export class ToolbarHandlerService {
  private readonly toolbarService = inject(ToolbarService);
  private readonly navController = inject(NavController);
  private readonly dialogService = inject(DialogService);
  private readonly inAppBrowserService = inject(InAppBrowserService);

  init(): void {
    this.toolbarService.navigateObservable().subscribe((event) => this.follow(event));
    this.toolbarService
      .getAlertSubject()
      .subscribe((alert) => void this.dialogService.openAlert({ ...alert, buttons: ['OK'] }));
  }

  private follow({ type, route }: ToolbarNavigationEvent): void {
    if (type === 'external') void this.inAppBrowserService.openExternalLinkInDefaultBrowser(route);
    else void this.navController.navigateForward(route);
  }
}
