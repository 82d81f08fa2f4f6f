import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom, timer } from 'rxjs';
import type { UserInfo } from '../../../platform/account/player-records';
import { UserInfoService } from '../../../platform/account/user-info.service';
import { VTCashService } from '../../../platform/payments/vt-cash.service';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { InAppBrowserService } from '../../../shared/links/in-app-browser.service';
import { playerText } from '../../../shared/player-text';
import { AppNavigationRoutes } from '../../../shared/routes/app-navigation-routes';
import { answerPress } from '../../../shared/taps/press-answers';

const openingMs = 2000;

/** Leads to the page on which the player pays in with VCash. */
@Component({
  selector: 'tq-vcash-payment',
  template: `
    <p>{{ 'profile.vcash_description' | translate }}.</p>
    <button
      type="button"
      class="btn btn--main btn--big btn--wide"
      [disabled]="!userInfo()"
      (click)="openUrlExternal()"
    >
      {{ 'profile_transfer.activate' | translate }}
    </button>
  `,
  styles: `
    p {
      margin-bottom: 16px;
      line-height: 1.25rem;
    }
  `,
  imports: [TranslatePipe],
})
export class VcashPaymentComponent {
  private readonly vtCashService = inject(VTCashService);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly navController = inject(NavController);
  private readonly text = playerText();
  private readonly dialogService = inject(DialogService);

  /** Read ahead: browsers open a new tab only directly after the tap. */
  protected readonly userInfo = signal<UserInfo | null>(null);

  constructor() {
    void inject(UserInfoService)
      .getIUserInfo()
      .then((player) => this.userInfo.set(player));
  }

  protected openUrlExternal(): void {
    const player = this.userInfo();
    if (!player) return;
    const mayPay = player.registrationStatus === null && player.documentStatus !== 0;
    if (mayPay) this.openExternalLink(player.code);
    else void this.showVerifyIdentityAlert();
  }

  private openExternalLink(playerCode: string): void {
    const address = this.vtCashService.generateUrl(playerCode);
    if (!address) return;
    // It takes a moment until the new tab is in sight, and another press would open one more.
    void answerPress(() => {
      void this.inAppBrowserService.openExternalLinkInDefaultBrowser(address);
      return firstValueFrom(timer(openingMs));
    });
  }

  private async showVerifyIdentityAlert(): Promise<void> {
    await this.dialogService.openAlert({
      subHeader: this.text('identity-verification.necessity'),
      buttons: [
        {
          text: this.text('title.finish_registration'),
          handler: () =>
            void this.navController.navigateRoot(AppNavigationRoutes.PROFILE_IDENTITY_VERIFICATION),
        },
      ],
    });
  }
}
