import { inject, Service } from '@angular/core';
import { firstValueFrom, from } from 'rxjs';
import { SettingsService } from '../../../platform/account/settings.service';
import { answeredInTime } from '../../../platform/base/requests/answered-in-time';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { playerText } from '../../../shared/player-text';
import { tokenInTime } from '../../../shared/push-messages';
import { FcmService } from '../../../shared/push/fcm.service';

/** The first three belong to this device, the promotions to the player. */
export type PushSetting = 'betting' | 'deposits' | 'results' | 'promotions';
export type PushSettings = Record<PushSetting, boolean>;
type Categories = Omit<PushSettings, 'promotions'>;

const categoriesAs = (on: boolean): Categories => ({ betting: on, deposits: on, results: on });

/** Reads and stores which push messages the player gets. */
@Service()
export class PushSettingsService {
  private readonly authStateService = inject(AuthStateService);
  private readonly settingsService = inject(SettingsService);
  private readonly fcmService = inject(FcmService);
  private readonly dialogService = inject(DialogService);
  private readonly text = playerText();

  /** Without push messages, the player can only choose about promotions. */
  readonly hasMessages = this.fcmService.hasPushService();

  private promotions = false;
  /** What is stored for this device; undefined while its token is unknown. */
  private categories: Categories | undefined;

  /** Fails when the operator does not answer. */
  async read(): Promise<PushSettings> {
    this.categories = undefined;
    await this.readPromotions();
    if (this.fcmService.showPermissionDeniedMessage()) await this.storeAllOff();
    else {
      // The browser's question would come without a reason here. It comes with the first switch.
      const token = !this.fcmService.showShouldEnableNotificationsMessage() && (await this.token());
      if (token) await this.readCategories(token);
    }
    return this.stored();
  }

  /** Resolves to what is stored afterwards. When a change is not, the player has been told why. */
  async change({ promotions, ...categories }: Partial<PushSettings>): Promise<PushSettings> {
    const isForDevice = Object.keys(categories).length > 0;
    if (isForDevice && !(await this.storeCategories(categories))) return this.stored();
    try {
      if (promotions === undefined) {
        // With each change for the device, the operator's CRM gets the consent again. It is read first,
        // because the player may have withdrawn it on another device.
        await this.readPromotions();
        await this.storePromotions(this.promotions, !this.promotions);
      } else {
        await this.storePromotions(promotions, this.promotions);
        await this.readPromotions().catch(() => (this.promotions = promotions));
      }
    } catch {
      if (promotions !== undefined) this.tell();
    }
    return this.stored();
  }

  tell(message = this.text('user_settings.not_stored')): void {
    // The player already knows that his session has ended.
    if (!this.authStateService.isAuthenticated()) return;
    const header = this.text('profile_menu.settings');
    void this.dialogService.openAlert({ header, message, buttons: ['Ok'] });
  }

  private stored(): PushSettings {
    return { ...categoriesAs(false), ...this.categories, promotions: this.promotions };
  }

  private async storeCategories(change: Partial<Categories>): Promise<boolean> {
    const token = await this.token();
    if (!token) {
      this.explainMissingToken();
      return false;
    }
    try {
      if (!this.categories) await this.readCategories(token);
      if (await this.store(token, { ...this.categories!, ...change })) return true;
    } catch (error) {
      console.warn('Notification settings not read', error);
    }
    this.tell();
    return false;
  }

  private async readCategories(token: string): Promise<void> {
    const answer = await this.settingsService.getNotificationSettings(token);
    const settings = await firstValueFrom(answeredInTime(answer));
    if (settings) {
      this.categories = {
        betting: !settings.bettingDisabled,
        deposits: !settings.depositsDisabled,
        results: !settings.resultsDisabled,
      };
    } else {
      // An app gets everything until the player says otherwise, a browser nothing.
      const usual = categoriesAs(!this.fcmService.isBrowser());
      if (!(await this.store(token, usual))) throw new Error('Notification settings not stored');
    }
  }

  private async store(token: string, categories: Categories): Promise<boolean> {
    const { betting, deposits, results } = categories;
    const isStored = await this.settingsService.updateNotificationSettings(
      token,
      !betting,
      !deposits,
      !results,
    );
    if (isStored) this.categories = categories;
    return isStored;
  }

  private async readPromotions(): Promise<void> {
    const { data } = await firstValueFrom(
      answeredInTime(this.settingsService.getFastTrackConsents()),
    );
    this.promotions = data.some(
      ({ type, optedId }) => type === 'ft_pushNotification_enabled' && optedId,
    );
  }

  private async storePromotions(next: boolean, previous: boolean): Promise<void> {
    const consents = { ft_pushNotification_enabled: next, ft_siteNotification_enabled: next };
    const before = { ft_pushNotification_enabled: previous };
    await firstValueFrom(
      answeredInTime(this.settingsService.updateFastTrackConsents(consents, before)),
    );
  }

  /** The player has denied all messages in the settings of his browser. */
  private async storeAllOff(): Promise<void> {
    await this.storePromotions(false, this.promotions);
    this.promotions = false;
    const token = this.fcmService.getToken();
    if (token) await this.store(token, categoriesAs(false));
  }

  /** A browser asks the player for his permission, unless he has decided before. */
  private async token(): Promise<string | undefined> {
    const { fcmService } = this;
    if (!fcmService.isBrowser()) return tokenInTime(from(fcmService.getTokenAsync()));
    try {
      const token = await firstValueFrom(fcmService.requestWebTokenObservable());
      fcmService.setWebToken(token);
      return token;
    } catch {
      return undefined;
    }
  }

  private explainMissingToken(): void {
    const { fcmService } = this;
    if (fcmService.showNotSupportedMessage()) fcmService.openNotSupportedAlert();
    else if (fcmService.showPermissionDeniedMessage()) fcmService.openPermissionDeniedAlert();
    else this.tell(this.text('user_settings.no_token'));
  }
}
