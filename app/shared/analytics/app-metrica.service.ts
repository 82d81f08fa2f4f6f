import { inject, Service } from '@angular/core';
import { UserInfoService } from '../../platform/account/user-info.service';
import { isOn, textOf } from '../../platform/base/configuration/settings';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { StateValue } from '../../platform/base/state/state-value';
import { NativeBridge } from '../../platform/native/native-bridge';
import { UtilsService } from '../platform-checks/utils.service';

/** Statistics of the apps: who uses them, who registers, and who pays in for the first time. */
@Service()
export class AppMetricaService {
  private readonly nativeBridge = inject(NativeBridge);
  private readonly authStateService = inject(AuthStateService);
  private readonly userInfoService = inject(UserInfoService);
  private readonly utilsService = inject(UtilsService);
  private readonly didFirstTimeDeposit = new StateValue(false);

  async initAppMetrica(): Promise<void> {
    const key = this.getKey();
    if (!key) return;
    await Promise.all([
      this.nativeBridge.setMetricsKey(key).catch(logFailure),
      this.getActivationParameters()
        .then((parameters) => this.nativeBridge.activateMetrics(parameters))
        .catch(logFailure),
    ]);
  }

  async reportCustomEvent(eventName: string, attributes: Record<string, unknown>): Promise<void> {
    if (!this.getKey()) return;
    await this.nativeBridge.reportMetricsEvent({ eventName, ...attributes }).catch(logFailure);
  }

  /** Reports only the first deposit since the client was started. */
  triggerFirstTimeDeposit(
    amount: number,
    transactionId: string,
    type: 'card' | 'voucher',
    voucherId?: string,
  ): void {
    if (!this.getKey() || !transactionId || this.getOnDidFirstTimeDeposit()) return;
    this.publishOnDidFirstTimeDeposit(true);
    void this.reportCustomEvent('firstTimeDeposit', { amount, transactionId, type, voucherId });
  }

  publishOnDidFirstTimeDeposit(done: boolean): void {
    this.didFirstTimeDeposit.publish(done);
  }

  getOnDidFirstTimeDeposit(): boolean {
    return this.didFirstTimeDeposit.get();
  }

  /** Undefined where nothing is reported: in browsers, and when the operator does not want it. */
  private getKey(): string | undefined {
    const isWanted = isOn('enableAppMetrica');
    return isWanted && this.utilsService.isApplication()
      ? textOf('appMetrica.sdk.apiKey')
      : undefined;
  }

  private async getActivationParameters(): Promise<Record<string, unknown>> {
    if (!this.authStateService.isAuthenticated()) return { isFirstLaunch: true };
    const player = await this.userInfoService.getIUserInfo();
    if (!player?.uuid) return {};
    const { uuid, country, registrationStatus, documentStatus } = player;
    return {
      uuid,
      country,
      deviceType: this.utilsService.identifyDeviceType(),
      registrationStatus: this.utilsService.getRegistrationStatus(
        registrationStatus,
        documentStatus,
      ),
      isFirstLaunch: false,
    };
  }
}

function logFailure(error: unknown): void {
  console.error('App statistics not reported', error);
}
