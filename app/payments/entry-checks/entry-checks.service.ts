import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { BlinkingService } from '../../platform/account/blinking.service';
import { UserInfo, waitsForApproval } from '../../platform/account/player-records';
import { UserInfoService } from '../../platform/account/user-info.service';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { isOnPage } from '../../shared/dialogs/belong-to-page';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { playerText } from '../../shared/player-text';
import { FinishRegistrationService } from '../../shared/player/finish-registration.service';
import { LoginHandlerService } from '../../shared/player/login-handler.service';
import { UserProfileService } from '../../shared/player/user-profile.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';

/** `documentStatus` of a player who has not proven his identity. */
const notVerified = 0;

/** Tells a player who may not move money yet what he has to do first, and leads him there. */
@Service()
export class EntryChecksService {
  private readonly router = inject(Router);
  private readonly navController = inject(NavController);
  private readonly text = playerText();
  private readonly userInfoService = inject(UserInfoService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly userProfileService = inject(UserProfileService);
  private readonly blinkingService = inject(BlinkingService);
  private readonly loginHandlerService = inject(LoginHandlerService);
  private readonly finishRegistrationService = inject(FinishRegistrationService);
  private readonly dialogService = inject(DialogService);

  /** Call it whenever a payment page is shown. Paying out also needs a proven identity. */
  async check({ needsIdentity = false } = {}): Promise<void> {
    const page = this.router.url;
    const player = await this.userInfoService.getIUserInfo();
    if (!player) {
      await this.loginHandlerService.logInToGoOn();
      return;
    }
    if (needsIdentity && player.documentStatus === notVerified)
      await this.showVerifyIdentityAlert(page);
    if (player.registrationStatus === waitsForApproval) {
      await this.userProfileService.checkAdministrationApproval();
    } else if (player.registrationStatus !== null) await this.askToFinishRegistration(page, player);
  }

  private showVerifyIdentityAlert(page: string): Promise<void> {
    return this.ask(
      page,
      'identity-verification.necessity',
      'identity-verification.confirm_identity',
      () => this.navController.navigateRoot(AppNavigationRoutes.PROFILE_IDENTITY_VERIFICATION),
    );
  }

  private askToFinishRegistration(page: string, player: UserInfo): Promise<void> {
    return this.ask(page, 'finish_registration.necessity', 'registration.finish_registration', () =>
      this.finishRegistration(page, player),
    );
  }

  /** After the dialog the player must not stay on a page where he cannot pay. */
  private async finishRegistration(page: string, player: UserInfo): Promise<void> {
    const dialog = await this.finishRegistrationService.goToFinishRegistration(player, {
      encodesWayBack: true,
    });
    if (!dialog) return;
    await dialog.onDidDismiss();
    // The way back closes the dialog too, and already leads to another page.
    if (!isOnPage(this.router, page)) return;
    const { HOME, USER_BANK } = AppNavigationRoutes;
    // Only the phone has the bank menu.
    const hasMenu = this.viewTypeService.isViewTypeMobile();
    await this.navController.navigateForward(
      hasMenu && !this.blinkingService.isBlinkingEnabled() ? USER_BANK : HOME,
    );
  }

  private async ask(
    page: string,
    question: string,
    button: string,
    goOn: () => Promise<unknown>,
  ): Promise<void> {
    await this.dialogService.openAlert({
      page,
      subHeader: this.text(question),
      backdropDismiss: false,
      buttons: [{ text: this.text(button), handler: () => void goOn() }],
    });
  }
}
