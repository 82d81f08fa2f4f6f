import { inject, Service } from '@angular/core';
import { SettingsService } from '../../../platform/account/settings.service';
import { matchesOf } from '../../../platform/ticket/played-ticket';
import type { PlayedTicket, PlayedTicketMatch } from '../../../platform/ticket/played-ticket';
import { FcmService } from '../../../shared/push/fcm.service';
import { awaitsResult } from '../../handler/followed-matches';
import { ResultsNotificationService } from '../../handler/results-notification.service';

/** The bells of a played ticket: one for all its matches, and one for each. */
@Service()
export class ResultBellsService {
  private readonly resultsNotificationService = inject(ResultsNotificationService);
  private readonly fcmService = inject(FcmService);
  private readonly settingsService = inject(SettingsService);

  /** Without a match: the bell of the whole ticket. */
  isShown(ticket: PlayedTicket, match?: PlayedTicketMatch): boolean {
    return (
      this.resultsNotificationService.isResultsNotificationEnabled() &&
      this.fcmService.showMatchResultNotificationIcon() &&
      (match ? awaitsResult(match) : matchesOf(ticket).some(awaitsResult))
    );
  }

  isOn(ticket: PlayedTicket, match?: PlayedTicketMatch): boolean {
    const service = this.resultsNotificationService;
    return match
      ? service.isMatchSubscribedForNotifications(ticket, match)
      : service.isFullTicketSubscribedForNotifications(ticket);
  }

  toggle(ticket: PlayedTicket, match?: PlayedTicketMatch): void {
    const { fcmService } = this;
    if (fcmService.isNotificationsEnabled()) this.change(ticket, match, !this.isOn(ticket, match));
    else if (fcmService.showNotSupportedMessage()) fcmService.openNotSupportedAlert();
    else if (fcmService.showPermissionDeniedMessage()) fcmService.openPermissionDeniedAlert();
    else {
      fcmService.requestWebTokenObservable().subscribe({
        next: (token) => {
          fcmService.setWebToken(token);
          void this.settingsService.updateNotificationSettings(token, false, false, false);
          this.change(ticket, match, true);
        },
        error: (error: unknown) => console.info('No messages allowed', error),
      });
    }
  }

  private change(ticket: PlayedTicket, match: PlayedTicketMatch | undefined, on: boolean): void {
    const service = this.resultsNotificationService;
    if (match) {
      if (on) service.subscribeMatchForNotification(ticket, match);
      else service.unsubscribeMatchForNotification(ticket, match);
    } else if (on) service.subscribeAllTicketMatchesForNotifications(ticket);
    else service.unsubscribeAllTicketMatchesForNotifications(ticket);
  }
}
