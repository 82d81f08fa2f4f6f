import { inject } from '@angular/core';
import { filter } from 'rxjs';
import { NotificationService } from '../../../platform/account/notification.service';
import { AnalyticsService } from '../../../platform/base/outside/analytics.service';

/** Tells the marketing analytics of deposits with AllSecure: whatever their form shows, a message tells their end. */
export function reportAllSecureDeposits(): void {
  const analyticsService = inject(AnalyticsService);
  inject(NotificationService)
    .getDepositMessages()
    .pipe(filter((deposit) => deposit.paymentChannel === 'ALLSECURE'))
    .subscribe(({ amount, depositUuid }) =>
      analyticsService.handleSuccessfulPayinEvent(amount, depositUuid, 'card'),
    );
}
