/*
 * Takes a player with an unfinished registration to one of three places: an alert, the provider's
 * page in the browser, or the app's own form in a modal. The public method chooses by the player's
 * record and the settings. The provider's path first asks the operator for an address and falls
 * back to the form when the reply gives none to use. Alerts switch the loading modal off before
 * they open, while the form's modal is opened with a loading option of its own.
 */
import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { BlinkingService } from '../../platform/account/blinking.service';
import type { UserInfo } from '../../platform/account/player-records';
import { UserInfoService } from '../../platform/account/user-info.service';
import { GlobalConfig } from '../../platform/base/global-config';
import { ViewTypeService } from '../../platform/base/view-type.service';
import { awaitedPart } from '../../shared/client-parts';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { ModalsHelperService } from '../../shared/dialogs/modals-helper.service';
import { InAppBrowserService } from '../../shared/links/in-app-browser.service';
import { NavService } from '../../shared/links/nav.service';

/** Leads a player through the second step of the registration, in the way that the operator offers. */
@Service()
export class FinishRegistrationService {
  private readonly translateService = inject(TranslateService);
  private readonly blinkingService = inject(BlinkingService);
  private readonly userInfoService = inject(UserInfoService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly dialogService = inject(DialogService);
  private readonly modalsHelperService = inject(ModalsHelperService);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly navService = inject(NavService);

  /**
   * A registrationStatus of null means finished, while a number such as 4 means that a step is
   * still open. The comparison is strict, so undefined also counts as unfinished. With blinking
   * enabled, the text 'true' in showRegistration still leads to the app's own form; any other
   * value leads to the provider.
   */
  async goToFinishRegistration(player: UserInfo | null): Promise<void> {
    if (!player) this.modalsHelperService.setLoadingModal(false);
    else if (player.registrationStatus === null) {
      await this.tell(this.text('alert.finished_registration'), player);
    } else if (
      this.blinkingService.isBlinkingEnabled() &&
      GlobalConfig.icParams['showRegistration'] !== 'true'
    ) {
      await this.goToBlinking(player);
    } else await this.openDialog();
  }

  /**
   * The order of the checks matters: status and url count only in a reply that is OK. An OK reply
   * without a url, or one outside the mobile view, ends in the form.
   */
  private async goToBlinking(player: UserInfo): Promise<void> {
    const reply = await firstValueFrom(this.blinkingService.initRegistrationBlinking());
    const { status, url } = reply.data ?? {};
    if (reply.ovixResponseStatus !== 'OK') {
      await this.tell(reply.message || this.text('global.error'), player);
    } else if (status === 'PENDING') await this.tell(this.text('blinking_in_progress'), player);
    else if (url && this.viewTypeService.isViewTypeMobile()) {
      // Encoded because the way back is an address itself: its own ? and & would otherwise be read
      // as parts of the provider's address. The parameters are joined with &, so url must already
      // carry a query: '…?id=7' becomes '…?id=7&redirectURL=…&params=status'.
      const wayBack = encodeURIComponent(this.navService.getCurrentWebRedirectionUrl());
      await this.inAppBrowserService.openExternalLinkInDefaultBrowser(
        `${url}&redirectURL=${wayBack}&params=status`,
      );
    } else await this.openDialog();
  }

  private async openDialog(): Promise<void> {
    // Closed first, so that the form takes the place of the open modal instead of lying on top of
    // it.
    await this.modalsHelperService.closeCurrentModal();
    await this.modalsHelperService.openCustomModal({
      component: awaitedPart(import('./user-finish-registration.component')).then(
        (file) => file.UserFinishRegistrationComponent,
      ),
      cssClass: 'custom-modal finish-registration--modal',
      setLoadingModal: true,
    });
  }

  /**
   * A tap beside the alert doesn't close it, so the player is led to the OK button, whose handler
   * hands his record to saveIUserInfo.
   */
  private async tell(message: string, player: UserInfo): Promise<void> {
    this.modalsHelperService.setLoadingModal(false);
    await this.dialogService.openAlert({
      message,
      backdropDismiss: false,
      buttons: [{ text: 'OK', handler: () => this.userInfoService.saveIUserInfo(player) }],
    });
  }

  private text(key: string): string {
    return this.translateService.instant(key) as string;
  }
}
