import { Component, computed, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { LoginService } from '../../platform/account/login.service';
import {
  UserAccountPauseService,
  type PeriodItem,
} from '../../platform/account/user-account-pause.service';
import { UserInfoService } from '../../platform/account/user-info.service';
import { textOf } from '../../platform/base/configuration/settings';
import { HomeNavigationToken } from '../../platform/base/page/home-navigation';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { ExternalLinkService } from '../../platform/content/external-link.service';
import { ContentPageComponent } from '../../shared/content-site/content-page.component';
import { openedLink } from '../../shared/content-site/opened-link';
import { DefaultModalComponent } from '../../shared/dialogs/default-modal/default-modal.component';
import { DialogService, type DialogOptions } from '../../shared/dialogs/dialog.service';
import { AccountPageComponent } from '../../shared/page-base/account-page.component';
import { UtilsService } from '../../shared/platform-checks/utils.service';
import { playerText } from '../../shared/player-text';
import { LoginHandlerService } from '../../shared/player/login-handler.service';

const permanently = 'permanently';
type Period = PeriodItem | typeof permanently;

/** Where the player closes his account for a while or for good. The text comes from the content site. */
@Component({
  selector: 'tq-user-account-pause-page',
  templateUrl: './user-account-pause-page.component.html',
  styleUrl: './user-account-pause-page.component.css',
  imports: [AccountPageComponent, ContentPageComponent, TranslatePipe],
})
export class UserAccountPausePageComponent {
  private readonly router = inject(Router);
  private readonly authStateService = inject(AuthStateService);
  private readonly loginHandlerService = inject(LoginHandlerService);
  private readonly userAccountPauseService = inject(UserAccountPauseService);
  private readonly externalLinkService = inject(ExternalLinkService);
  private readonly dialogService = inject(DialogService);
  private readonly utilsService = inject(UtilsService);
  private readonly loginService = inject(LoginService);
  private readonly userInfoService = inject(UserInfoService);
  private readonly homeNavigation = inject(HomeNavigationToken);
  private readonly text = playerText();

  private readonly link = openedLink();
  protected readonly address = computed(
    () => this.externalLinkService.getExternalLinkPageParams(this.link()).url,
  );

  private readonly periods: Period[] = [
    ...this.userAccountPauseService.getSelfExcludeOptionsFromToken(
      textOf('self_exclude_period_token'),
    ),
    permanently,
  ];
  protected readonly selectedPeriod = signal(this.periods[0]);
  protected readonly inProgress = signal(false);

  protected formatPeriodOption(period: Period): string {
    return period === permanently
      ? this.text('user.account.disable-permanently')
      : this.userAccountPauseService.formatPeriod(period);
  }

  protected async choosePeriod(): Promise<void> {
    await this.dialogService.openActionSheet({
      header: this.text('betMenu.period'),
      buttons: this.periods.map((period) => ({
        text: this.formatPeriodOption(period),
        role: period === this.selectedPeriod() ? 'selected' : undefined,
        // Set at the tap, and not after the list has closed: a fast player could confirm the former period before that.
        handler: () => this.selectedPeriod.set(period),
      })),
    });
  }

  protected async confirm(): Promise<void> {
    if (!this.authStateService.isAuthenticated()) {
      await this.loginHandlerService.logInToGoOn();
      return;
    }
    const period = this.selectedPeriod();
    const [value, type] = this.partsOf(period);
    if (value === undefined || !type) await this.showAlert(this.text('global.error'));
    else if (await this.showSelfExcludeConfirmDialog(period)) await this.pause(period, value, type);
  }

  /** Value and unit as the operator takes them; a permanent pause has no value. */
  private partsOf(period: Period): [string | null | undefined, string | undefined] {
    if (period === permanently) return [null, 'n'];
    const partOf = (part: 'value' | 'type') =>
      this.userAccountPauseService.getSelfExcludeOptionPart(period, part);
    return [partOf('value'), partOf('type')];
  }

  /** The player may choose another period meanwhile, so the dialogs name the one that was sent. */
  private async pause(period: Period, value: string | null, type: string): Promise<void> {
    this.inProgress.set(true);
    try {
      const { ovixResponseStatus, message } = await firstValueFrom(
        this.userAccountPauseService.sendSelfExcludeOption(value, type),
      );
      if (ovixResponseStatus === 'OK') await this.showSelfExcludeInfoDialog(period);
      else await this.utilsService.openDefaultModal('', message);
    } catch (error) {
      console.error('No answer to the pause', error);
      if (!this.authStateService.isAuthenticated()) {
        await this.loginHandlerService.logInToGoOn();
        return;
      }
      const message = this.text('withdrawal_request.unknown_error');
      await this.utilsService.openDefaultModal('', message);
    } finally {
      this.inProgress.set(false);
    }
  }

  private async showSelfExcludeConfirmDialog(period: Period): Promise<boolean> {
    const isPermanent = period === permanently;
    const title = isPermanent
      ? 'self_exclude.are_you_sure_permanently'
      : 'self-exclude.are-you-sure-for-period';
    const message = isPermanent ? 'self-exclude.info-permanently' : 'self-exclude.info-for-period';
    const texts = {
      title: this.text(title),
      message: this.withPeriod(message, period).replace('<br>', '\n\n'),
      buttonTitle: this.text('dialog.continue'),
    };
    const dialog = await this.openDialog(texts, { page: this.router.url });
    const { data } = await dialog.onDidDismiss<{ confirm?: boolean }>();
    return data?.confirm === true;
  }

  private async showSelfExcludeInfoDialog(period: Period): Promise<void> {
    const title =
      period === permanently
        ? 'self-exclude.activated-message-permanently'
        : 'self-exclude.activated-message';
    const texts = {
      title: this.withPeriod(title, period),
      message: this.text('self-exclude.activated-info').replace('<br>', '\n'),
      buttonTitle: this.text('global.all-right'),
    };
    const dialog = await this.openDialog(texts, { isUnasked: true });
    await dialog.onDidDismiss();
    this.loginService.logout();
    await this.homeNavigation.goHome('back');
    this.userInfoService.pollAndSaveIUserInfo();
  }

  private openDialog(
    componentProps: Record<string, string>,
    options: Pick<DialogOptions, 'page' | 'isUnasked'>,
  ): Promise<HTMLIonModalElement> {
    return this.dialogService.openDialog({
      ...options,
      component: DefaultModalComponent,
      componentProps,
      cssClass: 'custom-modal custom-modal_full-height',
      backdropDismiss: false,
    });
  }

  private async showAlert(header: string, message = ''): Promise<void> {
    await this.dialogService.openAlert({ header, message, buttons: ['OK'] });
  }

  private withPeriod(key: string, period: Period): string {
    return this.text(key).replace('{0}', () => this.formatPeriodOption(period));
  }
}
