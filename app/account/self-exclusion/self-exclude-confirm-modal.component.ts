import { Component, effect, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import type { SelfExcludePeriodType } from '../../platform/account/self-exclusion';
import { UserAccountPauseService } from '../../platform/account/user-account-pause.service';
import { companyName } from '../../platform/base/configuration/company-name';
import { textOf } from '../../platform/base/configuration/settings';
import { toDateLocale } from '../../platform/base/figures/local-time';
import { HomeNavigationToken } from '../../platform/base/page/home-navigation';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { closeOnLogout } from '../../shared/dialogs/close-on-logout';
import { DialogTitleComponent } from '../../shared/dialogs/dialog-title/dialog-title.component';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { describeDialog } from '../../shared/dialogs/name-dialog';
import { playerText } from '../../shared/player-text';
import { TitleCasePipe } from '../../shared/title-case.pipe';

/** Names the end of the exclusion and asks the player whether he wants it. */
@Component({
  selector: 'tq-self-exclude-confirm-modal',
  templateUrl: './self-exclude-confirm-modal.component.html',
  imports: [DialogTitleComponent, TitleCasePipe, TranslatePipe],
})
export class SelfExcludeConfirmModalComponent {
  private readonly dialog = inject(IonModalToken);
  private readonly authStateService = inject(AuthStateService);
  private readonly dialogService = inject(DialogService);
  private readonly homeNavigation = inject(HomeNavigationToken);
  private readonly translateService = inject(TranslateService);
  private readonly text = playerText();
  private readonly userAccountPauseService = inject(UserAccountPauseService);

  /** Without an end the exclusion is permanent. */
  readonly selfExclusionDate = input<Date | null>(null);
  readonly selfExcludeOptionType = input<SelfExcludePeriodType>();

  protected readonly supportEmail = textOf('supportEmail');
  protected readonly company = companyName();

  constructor() {
    closeOnLogout();
    effect(() => {
      const end = this.selfExclusionDate();
      const info = this.text('self_exclude.period_info', { company: this.company });
      const endText = end ? this.endText(end) : this.text('self_excluded.permanent');
      describeDialog(this.dialog, `${info} ${endText}`);
    });
  }

  protected endText(end: Date): string {
    const locale = toDateLocale(this.translateService.getCurrentLang());
    return end.toLocaleDateString(locale, { dateStyle: 'medium' });
  }

  protected closeModal(): void {
    void this.dialog.dismiss();
  }

  protected async submitSelfExclusion(): Promise<void> {
    const type = this.selfExcludeOptionType();
    if (!type) return;
    const message = this.text('global.please_wait');
    const loading = await this.dialogService.openLoading({ message });
    try {
      const reply = await firstValueFrom(
        this.userAccountPauseService.requestSelfExclude(this.selfExclusionDate(), type),
      );
      await loading.dismiss();
      await this.showAlert(reply.message, reply.ovixResponseStatus === 'OK');
    } catch (error) {
      console.error('Error submitting self-exclusion:', error);
      await loading.dismiss();
      // The player already knows that his session has ended.
      if (!this.authStateService.isAuthenticated()) return;
      await this.showAlert(this.text('withdrawal_request.unknown_error'), false);
    }
  }

  private async showAlert(message: string, leadsHome: boolean): Promise<void> {
    const text = this.text('global.confirm');
    await this.dialogService.openAlert({
      header: this.text('self_excluded.title'),
      message,
      buttons: [leadsHome ? { text, handler: () => this.goToHome() } : text],
    });
  }

  private goToHome(): void {
    void this.homeNavigation.goHome('back');
  }
}
