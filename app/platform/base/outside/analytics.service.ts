import { inject, Service } from '@angular/core';
import { settingOf } from '../configuration/settings';
import { CookiesPolicyService } from './cookies-policy.service';
import { DataLayerDimensionsService } from './data-layer-dimensions.service';

export type DeviceType = 'desktop' | 'mob_ios' | 'mob_android' | 'mobile';

/** Tells the marketing analytics of what they count. */
@Service()
export class AnalyticsService {
  private readonly dataLayer = inject(DataLayerDimensionsService);
  private readonly cookiesPolicyService = inject(CookiesPolicyService);
  private started = false;

  init(deviceType: DeviceType): void {
    if (this.started) return;
    this.started = true;
    const tagsId = settingOf('additionalGoogleTagsId');
    this.cookiesPolicyService
      .whenAllowed('tagManager')
      .subscribe(() => this.dataLayer.dispatch({ event: 'client_start', deviceType, tagsId }));
  }

  handleSuccessfulPayinEvent(
    amount: number | string,
    transactionId: string,
    channel: 'card' | 'voucher',
    voucherCode?: string,
  ): void {
    this.dataLayer.dispatch({ event: 'payin', amount, transactionId, channel, voucherCode });
  }

  handleTicketEvent(): void {
    this.dataLayer.dispatch({ event: 'ticket' });
  }

  generateRegistrationEvent(userUuid: string, kind: 'base' | 'full'): void {
    this.dataLayer.dispatch({ event: 'registration', userUuid, registrationStatus: kind });
  }
}
