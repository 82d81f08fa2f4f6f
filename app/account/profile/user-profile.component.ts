import { Component, computed, effect, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, merge } from 'rxjs';
import { LoginService } from '../../platform/account/login.service';
import { isVerified } from '../../platform/account/player-records';
import { UserInfoService } from '../../platform/account/user-info.service';
import { isOn } from '../../platform/base/configuration/settings';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { LiveChatOperatorComponent } from '../../shared/chat/live-chat-operator.component';
import { DialogCloseComponent } from '../../shared/dialogs/dialog-close/dialog-close.component';
import { nameDialog } from '../../shared/dialogs/name-dialog';
import { QrCodeComponent } from '../../shared/qr-code/qr-code.component';
import { TitleCasePipe } from '../../shared/title-case.pipe';
import { ProfileMoneyComponent } from './money/profile-money.component';
import { UserProfileOptionsComponent } from './options/user-profile-options.component';

/**
 * The popover behind the header's profile button: the player's name, his money and links to his pages.
 */
@Component({
  selector: 'tq-user-profile',
  templateUrl: './user-profile.component.html',
  styleUrl: './user-profile.component.css',
  imports: [
    DialogCloseComponent,
    LiveChatOperatorComponent,
    ProfileMoneyComponent,
    QrCodeComponent,
    TitleCasePipe,
    TranslatePipe,
    UserProfileOptionsComponent,
  ],
})
export class UserProfileComponent {
  private readonly dialog = inject(IonModalToken);
  private readonly loginService = inject(LoginService);
  protected readonly viewTypeService = inject(ViewTypeService);

  protected readonly hasBettingShops = isOn('showBettingShops');
  protected readonly isQrShown = signal(false);

  /** Keeps the last player, so that the popover does not go empty while it closes after a logout. */
  protected readonly player = toSignal(
    inject(UserInfoService)
      .getUserInfoSubs()
      .pipe(filter((player) => player !== null)),
  );
  /** Players have no name before the second step of their registration. */
  protected readonly firstName = computed(
    () => this.player()?.firstname || this.player()?.username || '',
  );
  protected readonly name = computed(() =>
    `${this.firstName()} ${this.player()?.lastname ?? ''}`.trim(),
  );
  protected readonly isVerified = computed(() => isVerified(this.player()));

  constructor() {
    effect(() => nameDialog(this.dialog, this.name()));
    // Closes the popover also when another tab ends the session or the player uses the
    // browser's back button.
    const navigations = inject(Router).events.pipe(
      filter((event) => event instanceof NavigationStart),
    );
    merge(inject(AuthStateService).ended, navigations)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.close());
  }

  protected openQRCode(): void {
    this.isQrShown.update((isShown) => !isShown);
  }

  protected close(): void {
    void this.dialog.dismiss();
  }

  protected logout(): void {
    this.loginService.logout();
  }
}
