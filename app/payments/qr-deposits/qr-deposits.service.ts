import { inject, Service } from '@angular/core';
import { Params } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, EMPTY, firstValueFrom, map, Observable, timer } from 'rxjs';
import type { LoginState } from '../../platform/account/authenticated.guard';
import { isVerified } from '../../platform/account/player-records';
import { UserInfoService } from '../../platform/account/user-info.service';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { formatCurrency, formatNumber } from '../../platform/base/figures/number-format';
import { fillPath } from '../../platform/base/page/url-segment';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import {
  QrDepositOutcome,
  QrDepositReply,
  QrTransferDepositService,
  QrVoucherDepositService,
} from '../../platform/payments/qr-deposit.service';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { playerText } from '../../shared/player-text';
import { LoginHandlerService } from '../../shared/player/login-handler.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { patienceMs, PaymentNoticesService } from '../notices/payment-notices.service';

/** One way to pay in with a scanned code. */
interface Way {
  /** Path that asks the player to confirm, and the one that asks for a login first. */
  path: () => string;
  loginPath: () => string;
  codeName: string;
  texts: Record<'confirm' | 'notVerified' | 'success', string>;
  service: Pick<QrTransferDepositService, 'deposit' | 'untold'> &
    Partial<Pick<QrTransferDepositService, 'getAmount'>>;
}

/**
 * Pays in with a scanned code, which is part of a path of the start page. Its questions and results stay
 * open on whatever page the player goes on to.
 */
@Service()
export class QrDepositsService {
  private readonly navController = inject(NavController);
  private readonly text = playerText();
  private readonly authStateService = inject(AuthStateService);
  private readonly userInfoService = inject(UserInfoService);
  private readonly loginHandlerService = inject(LoginHandlerService);
  private readonly dialogService = inject(DialogService);
  private readonly paymentNoticesService = inject(PaymentNoticesService);

  private readonly voucher: Way = {
    path: () => AppNavigationRoutes.QR_VOUCHER,
    loginPath: () => AppNavigationRoutes.QR_VOUCHER_LOGIN,
    codeName: 'withdrawalUuid',
    texts: {
      confirm: 'qr_voucher.deposit.payment_confirm',
      notVerified: 'qr_voucher.deposit.account_not_verified',
      success: 'qr_voucher.deposit.payment_success',
    },
    service: inject(QrVoucherDepositService),
  };
  private readonly transfer: Way = {
    path: () => AppNavigationRoutes.QR_TRANSFER_DEPOSIT,
    loginPath: () => AppNavigationRoutes.QR_TRANSFER_DEPOSIT_LOGIN,
    codeName: 'qrtkn',
    texts: {
      confirm: 'qr_deposit.payment_confirm',
      notVerified: 'qr_deposit.account_not_verified',
      success: 'qr_deposit.payment_success',
    },
    service: inject(QrTransferDepositService),
  };

  constructor() {
    for (const way of [this.voucher, this.transfer]) {
      way.service.untold.subscribe((outcome) => void this.tell(way, outcome));
    }
  }

  /** Follows the path of a scanned code. `origin` is that of the page's route. */
  async open(origin: string, params: Params): Promise<void> {
    const way = origin.startsWith('QR_VOUCHER') ? this.voucher : this.transfer;
    const code = params[way.codeName] as string | undefined;
    if (!code) return;

    if (!this.authStateService.isAuthenticated()) {
      if (origin.endsWith('_LOGIN'))
        await this.loginHandlerService.openLoginModal(fill(way.path(), params));
      else await this.askForLogin(way, params);
      return;
    }
    const { pathname } = location;
    const player = await this.userInfoService.getIUserInfo();
    if (isVerified(player)) void this.ask(way, params, player?.uuid);
    else void this.showResult(this.text(way.texts.notVerified));
    // The player may have gone on while his record was loaded.
    if (location.pathname !== pathname) return;
    // The way back must not lead to the path of the code, which would ask again.
    await this.navController.navigateRoot(AppNavigationRoutes.HOME, { replaceUrl: true });
  }

  /** The login leads back to the path of the code. With a `player`, it does so only for him. */
  private async askForLogin(way: Way, params: Params, player?: string): Promise<void> {
    const state: LoginState = { redirectUrl: fill(way.path(), params), player };
    const loginPath = fill(way.loginPath(), params);
    await this.navController.navigateForward(loginPath, { replaceUrl: true, state });
  }

  private async ask(way: Way, params: Params, player: string | undefined): Promise<void> {
    const amount = await this.findAmount(way, String(params[way.codeName]));
    if (!this.authStateService.isAuthenticated()) return this.askForLogin(way, params, player);
    if (amount && amount.ovixResponseStatus !== 'OK') return this.showResult(amount.message);
    const question = this.text(way.texts.confirm)
      .replace('{0}', () => formatNumber(amount?.data))
      .replace('{1}', () => GlobalConfig.ccyForDisplay ?? '');
    let isConfirmed = false;
    await this.dialogService.openAlert({
      header: this.text('profile.deposit'),
      message: question,
      buttons: [
        {
          text: this.text('global.yes'),
          handler: () => {
            // While the dialog closes, a second tap still reaches the button.
            if (!isConfirmed) void this.payIn(way, params, player);
            isConfirmed = true;
          },
        },
        { text: this.text('global.cancel'), role: 'cancel', cssClass: 'secondary' },
      ],
    });
  }

  /**
   * The question about a transfer names its amount. Only the operator knows it: in the address, anybody can
   * write what he likes.
   */
  private async findAmount({ service }: Way, code: string): Promise<QrDepositReply | undefined> {
    try {
      return service.getAmount && (await firstValueFrom(service.getAmount(code)));
    } catch {
      const message = this.text('qr_deposit.not_loaded');
      return { ovixResponseStatus: 'ERROR', message };
    }
  }

  private async payIn(way: Way, params: Params, player: string | undefined): Promise<void> {
    // The session may have ended while the question was open. It is asked again after the login.
    if (!this.authStateService.isAuthenticated()) return this.askForLogin(way, params, player);
    const code = String(params[way.codeName]);
    const answer = firstValueFrom(this.answered(way.service.deposit(code)), {
      defaultValue: undefined,
    });
    const isLate = firstValueFrom(timer(patienceMs).pipe(map(() => true)));
    const loading = await this.dialogService.openLoading({
      message: this.text('qr_deposit.in_progress'),
    });
    const needsPatience = await Promise.race([isLate, answer.then(() => false)]);
    await loading.dismiss();
    if (needsPatience) await this.paymentNoticesService.askForPatience();
    const outcome = await answer;
    if (!outcome) return;
    // Nobody knew that the session had ended until the operator refused the deposit.
    if (outcome.result.ovixResponseStatus !== 'OK' && !this.authStateService.isAuthenticated()) {
      outcome.seen();
      await this.askForLogin(way, params, player);
    } else await this.tell(way, outcome);
  }

  /** Emits nothing when another player has logged in meanwhile. */
  private answered(deposit: Observable<QrDepositOutcome>): Observable<QrDepositOutcome> {
    return deposit.pipe(
      // The operator refuses to say what has become of the deposit.
      catchError(() => {
        void this.showResult(this.text('payment.return_unknown'));
        return EMPTY;
      }),
    );
  }

  private async tell(way: Way, { result, seen }: QrDepositOutcome): Promise<void> {
    const { ovixResponseStatus, message, data: amount } = result;
    const isPaid = ovixResponseStatus === 'OK';
    const news = isPaid ? `${this.text(way.texts.success)} ${formatCurrency(amount)}` : message;
    await this.showResult(news);
    seen();
  }

  private showResult(message: string): Promise<void> {
    const news = message || this.text('payment.transaction_unsuccessful');
    return this.paymentNoticesService.presentAlert(this.text('profile.deposit'), news, 'OK');
  }
}

function fill(template: string, params: Params): string {
  const entries = Object.entries(params);
  return fillPath(
    template,
    Object.fromEntries(entries.map(([name, value]) => [name, encodeURIComponent(String(value))])),
  );
}
