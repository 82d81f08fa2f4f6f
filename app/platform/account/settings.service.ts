/*
 * Reads and stores the player's message choices over HTTP, below the platform's account address.
 * Settings of a device go with its push token, while promotion and contact consents are sent
 * without one. Methods that hand out an Observable send nothing until it is subscribed to, and
 * send again for each further subscription; the updates that return a Promise send at once. No
 * answer is kept here, so callers hold the current state.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { firstValueFrom, lastValueFrom, Observable } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import type { OvixResponse } from '../base/requests/ovix-response';
import type {
  ContactConsentRequest,
  PromotionConsentsRequest,
  DeviceRequest,
  DeviceSettings,
} from './account-requests';
import type {
  ContactConsent,
  FastTrackConsent,
  NotificationSettings,
  PromotionConsents,
} from './settings-records';

/** Which messages the player wants. */
@Service()
export class SettingsService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/account`;

  /**
   * null when nothing is stored for this device. Each call gives one value; later
   * changes are not emitted.
   */
  async getNotificationSettings(
    pushToken: string,
  ): Promise<Observable<NotificationSettings | null>> {
    // Awaiting the method only yields the Observable; the request goes out when the caller
    // subscribes to that.
    return this.http.post<NotificationSettings | null>(
      `${this.address}/notification-settings/find`,
      { pushToken } satisfies DeviceRequest,
    );
  }

  /** Resolves to whether the settings are stored. `whenDone` runs only when they are. */
  async updateNotificationSettings(
    pushToken: string,
    bettingDisabled: boolean,
    depositsDisabled: boolean,
    resultsDisabled: boolean,
    whenDone?: () => void,
  ): Promise<boolean> {
    const settings: NotificationSettings = { bettingDisabled, depositsDisabled, resultsDisabled };
    const request = this.http.post(`${this.address}/notification-settings`, {
      pushToken,
      ...settings,
    } satisfies DeviceSettings);
    try {
      // The default value lets a request that completes without a value count as stored instead of
      // rejecting with EmptyError.
      await lastValueFrom(answeredInTime(request), { defaultValue: null });
    } catch (error) {
      console.warn('Notification settings not stored', error);
      return false;
    }
    // Outside the try, so an error thrown by the callback rejects the promise and is not reported
    // as a failed save.
    whenDone?.();
    return true;
  }

  getFastTrackConsents(): Observable<{ data: FastTrackConsent[] }> {
    return this.http.get<{ data: FastTrackConsent[] }>(`${this.address}/promotion-consents`);
  }

  /** The operator's CRM keeps what the player has changed, so it also gets the consent before. */
  updateFastTrackConsents(
    next: PromotionConsents,
    previous: Pick<PromotionConsents, 'ft_pushNotification_enabled'>,
  ): Observable<unknown> {
    // Switching push off gives { ft_pushNotification_enabled: false, ft_siteNotification_enabled:
    // true, previous: { ft_pushNotification_enabled: true } }.
    return this.http.post(`${this.address}/promotion-consents`, {
      ...next,
      previous,
    } satisfies PromotionConsentsRequest);
  }

  updateSMSNotificationStatus(on: boolean): Promise<OvixResponse> {
    return this.updateContactConsent('smsNotification', on);
  }

  updateEmailNotificationStatus(on: boolean): Promise<OvixResponse> {
    return this.updateContactConsent('emailNotification', on);
  }

  updatePhoneCallNotificationStatus(on: boolean): Promise<OvixResponse> {
    return this.updateContactConsent('acceptPhoneCalls', on);
  }

  private updateContactConsent(consent: ContactConsent, on: boolean): Promise<OvixResponse> {
    const request = this.http.post<OvixResponse>(`${this.address}/contact-consents`, {
      consent,
      on,
    } satisfies ContactConsentRequest);
    // Unlike the device settings, a failure here rejects the promise, so callers must catch it.
    return firstValueFrom(answeredInTime(request));
  }
}
