/*
 * Offers two ways to finish a registration and steps aside once one of them is taken or done. The
 * state of the fast way is asked for once, and its address later feeds the dialog with the code.
 * Notifications of the provider then decide whether this dialog closes, which depends on whether
 * the code is open and on the player's record.
 */
import { Component, computed, inject, input } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { EMPTY, filter, map, take } from 'rxjs';
import { BlinkingService } from '../../../platform/account/blinking.service';
import type { UserInfo } from '../../../platform/account/player-records';
import { UserInfoService } from '../../../platform/account/user-info.service';
import { isOn, settingOf } from '../../../platform/base/configuration/settings';
import { closeOnLogout } from '../../../shared/dialogs/close-on-logout';
import { DialogTitleComponent } from '../../../shared/dialogs/dialog-title/dialog-title.component';
import { HelpRowComponent } from '../../../shared/dialogs/help-row/help-row.component';
import { FinishRegistrationService } from '../../../shared/player/finish-registration.service';
import { toWayState, unknownWay } from '../../../shared/player/way-state';

/** The player finishes his registration with a form, or faster with the outside provider. */
@Component({
  selector: 'tq-way-of-registration',
  templateUrl: './way-of-registration.component.html',
  styles: 'p { color: var(--ink-muted); }',
  imports: [DialogTitleComponent, HelpRowComponent, TranslatePipe],
})
export class WayOfRegistrationComponent {
  private readonly dialog = inject(IonModalToken);
  private readonly blinkingService = inject(BlinkingService);
  private readonly userInfoService = inject(UserInfoService);
  private readonly finishRegistrationService = inject(FinishRegistrationService);
  /**
   * Set while the dialog with the code, opened from here, is showing. `closeWhenDone` tells by it
   * whether the player was on the fast way.
   */
  private codeDialog: HTMLIonModalElement | undefined;

  readonly userInfo = input<UserInfo | null>();

  protected readonly showRegistration = isOn('showRegistration');
  protected readonly way = toSignal(
    // Any value will do here, even "false".
    settingOf('BLINKING_ENABLE')
      ? this.blinkingService.initRegistrationBlinking().pipe(take(1), map(toWayState))
      : EMPTY,
    { initialValue: unknownWay },
  );
  /**
   * False without an address to encode, and also when the provider reports the registration as
   * COMPLETED.
   */
  protected readonly canBeginFast = computed(() => {
    const { status, url } = this.way();
    return url !== '' && status !== 'COMPLETED';
  });

  constructor() {
    closeOnLogout();
    this.closeModalOnNotification();
  }

  protected async openFinishRegistrationModal(): Promise<void> {
    // The dismissal is not awaited, so the form starts to open while this dialog is still closing.
    void this.dialog.dismiss();
    await this.finishRegistrationService.openForm();
  }

  protected async openBlinkingRegistration(): Promise<void> {
    const dialog = await this.finishRegistrationService.openBlinking(this.way().url, {
      encodesWayBack: true,
    });
    this.codeDialog = dialog;
    // Without this reset a later notification would be handled as if the code were still open.
    void dialog?.onDidDismiss().then(() => (this.codeDialog = undefined));
  }

  /** The code over this dialog closes by itself. What is left to do here depends on the player's record. */
  private closeModalOnNotification(): void {
    // Falsy values are no news and are skipped. `takeUntilDestroyed` without an argument needs an
    // injection context, so this method has to be called from the constructor.
    this.blinkingService
      .getBlinkingRegistrationStatusSubject()
      .pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe(() => void this.closeWhenDone());
  }

  private async closeWhenDone(): Promise<void> {
    // With no code open the record is not asked for, `player` is undefined and the dialog closes
    // at once. With the code open it closes when there is no record or its `registrationStatus` is
    // null; another status keeps it open for the player to go on.
    const player = this.codeDialog && (await this.userInfoService.getIUserInfo());
    if (!player || player.registrationStatus === null) void this.dialog.dismiss();
  }
}
