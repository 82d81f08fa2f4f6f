import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { startWith } from 'rxjs';
import { BlinkingService } from '../../platform/account/blinking.service';
import { UserInfoService } from '../../platform/account/user-info.service';
import { companyName } from '../../platform/base/configuration/company-name';
import { isOn } from '../../platform/base/configuration/settings';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { closeOnLogout } from '../../shared/dialogs/close-on-logout';
import { ModalsHelperService } from '../../shared/dialogs/modals-helper.service';
import { nameDialog } from '../../shared/dialogs/name-dialog';
import { findHeading } from '../../shared/focus/find-heading';
import { leadFocusOn } from '../../shared/focus/lead-focus-on';
import { AccountPageComponent } from '../../shared/page-base/account-page.component';
import { PerSessionDirective } from '../../shared/page-base/per-session.directive';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import {
  HomePageSelectionComponent,
  SuccessMessage,
} from '../profile/home-page-selection/home-page-selection.component';
import { FinishRegistrationComponent } from './finish-registration.component';

/** The second step of the registration and the choice of a start page, as a dialog or as a page. */
@Component({
  selector: 'tq-user-finish-registration',
  templateUrl: './user-finish-registration.component.html',
  styleUrl: './user-finish-registration.component.css',
  imports: [
    AccountPageComponent,
    FinishRegistrationComponent,
    HomePageSelectionComponent,
    NgTemplateOutlet,
    PerSessionDirective,
    TranslatePipe,
  ],
})
export class UserFinishRegistrationComponent {
  /** Null on the page. */
  protected readonly dialog = inject(IonModalToken, { optional: true });
  private readonly navController = inject(NavController);
  private readonly blinkingService = inject(BlinkingService);
  private readonly modalsHelperService = inject(ModalsHelperService);
  private readonly showRegistration = isOn('showRegistration');

  protected readonly company = companyName();

  /** Set as soon as the operator has accepted the data: the message with which the dialog ends. */
  protected readonly successMessage = signal<SuccessMessage | null>(null);

  constructor() {
    closeOnLogout();
    // The form goes with the button that has sent it.
    leadFocusOn(this.successMessage, (steps) => findHeading(steps, 'h2'));
    this.modalsHelperService.setLoadingModal(false);
    if (this.dialog) {
      const title = inject(TranslateService).instant('title.finish_registration') as string;
      nameDialog(this.dialog, title);
    } else this.beginWithEachPlayer();
  }

  /** Whether the operator leaves the second step to the outside provider. */
  protected hideForm(): boolean {
    return this.blinkingService.isBlinkingEnabled() && !this.showRegistration;
  }

  protected handleRegistrationSuccess(result: { title: string; message: string }): void {
    this.successMessage.set({ ...result, backToHome: true, showCheckMark: true });
    // The choice of a start page is smaller than the form, so the second of two quick taps on the form's button
    // would close it.
    if (this.dialog) this.dialog.backdropDismiss = false;
  }

  protected async close(): Promise<void> {
    await this.dialog?.dismiss();
    const done = this.successMessage();
    if (!done) return;
    const { title, message } = done;
    await this.modalsHelperService.openDefaultModal(title, message, true, undefined, true);
  }

  /** Another player can take over the open page. */
  private beginWithEachPlayer(): void {
    const userInfoService = inject(UserInfoService);
    inject(AuthStateService)
      .changes.pipe(startWith(null), takeUntilDestroyed())
      .subscribe(() => {
        this.successMessage.set(null);
        void this.leaveWhenFinished(userInfoService);
      });
  }

  /** The browser's back button leads to this page again when all is done. */
  private async leaveWhenFinished(userInfoService: UserInfoService): Promise<void> {
    const player = await userInfoService.getIUserInfo();
    if (player?.registrationStatus !== null) return;
    await this.navController.navigateBack(AppNavigationRoutes.HOME, { replaceUrl: true });
  }
}
