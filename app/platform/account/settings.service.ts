import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { DomainService } from '../base/domain.service';
import type { FastTrackConsent, NotificationSettings, PromotionConsents } from './settings-records';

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
    return this.http.post<NotificationSettings | null>(
      `${this.address}/notification-settings/find`,
      { pushToken },
    );
  }

  updateNotificationSettings(
    pushToken: string,
    bettingDisabled: boolean,
    depositsDisabled: boolean,
    resultsDisabled: boolean,
    whenDone?: () => void,
  ): void {
    const settings: NotificationSettings = { bettingDisabled, depositsDisabled, resultsDisabled };
    this.http
      .post(`${this.address}/notification-settings`, { pushToken, ...settings })
      .subscribe(() => whenDone?.());
  }

  getFastTrackConsents(): Observable<{ data: FastTrackConsent[] }> {
    return this.http.get<{ data: FastTrackConsent[] }>(`${this.address}/promotion-consents`);
  }

  updatefastTrackConsents(
    next: PromotionConsents,
    _previous: Pick<PromotionConsents, 'ft_pushNotification_enabled'>,
  ): Observable<unknown> {
    return this.http.post(`${this.address}/promotion-consents`, next);
  }
}
