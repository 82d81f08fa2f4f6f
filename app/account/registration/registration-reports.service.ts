/*
 * Passes the progress of a registration on to analytics and tracking scripts. The two steps of the
 * app's own forms are reported by direct calls, which share one private method for the event
 * itself. Registrations finished with the provider are noticed through a stream of statuses, each
 * of which leads to a new look at the player's record.
 */
import { inject, Service } from '@angular/core';
import { distinct, filter, map, switchMap } from 'rxjs';
import { BlinkingService } from '../../platform/account/blinking.service';
import { UserInfoService } from '../../platform/account/user-info.service';
import { AnalyticsService } from '../../platform/base/outside/analytics.service';
import { ScriptLoaderService } from '../../platform/base/outside/script-loader.service';
import { CurrentPlayerService } from '../../platform/base/session/current-player.service';
import { AppMetricaService } from '../../shared/analytics/app-metrica.service';

/** Tells statistics and trackers how far a player has come with his registration. */
@Service()
export class RegistrationReportsService {
  private readonly blinkingService = inject(BlinkingService);
  private readonly userInfoService = inject(UserInfoService);
  private readonly currentPlayerService = inject(CurrentPlayerService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly scriptLoaderService = inject(ScriptLoaderService);
  private readonly appMetricaService = inject(AppMetricaService);

  reportFirstStep(userUuid: string): void {
    this.report(userUuid, 'base');
  }

  reportSecondStep(): void {
    // The first step is handed its uuid, but here it comes from the session. Where the session has
    // none, the report goes out with an empty one.
    const userUuid = this.currentPlayerService.uuid.get() ?? '';
    this.report(userUuid, 'full');
    this.scriptLoaderService.loadClickDimensionRegistrationFinish();
    this.scriptLoaderService.loadSportradarRegistrationFinish(userUuid);
  }

  /** Also reports, from now on, the players who finish their registration with the outside provider. */
  followProvider(): void {
    // An unfinished or absent player becomes '' and is dropped by filter(Boolean). switchMap drops
    // a lookup that is overtaken by a newer status. The memory of distinct belongs to this one
    // subscription, so a second call of the method would report each player again.
    this.blinkingService
      .getBlinkingRegistrationStatusSubject()
      .pipe(
        filter((status) => status === 'ICUSER_REG_STATUS_CHANGE'),
        switchMap(() => this.userInfoService.getIUserInfo()),
        map((player) => (player?.registrationStatus === null ? player.uuid : '')),
        filter(Boolean),
        // The status arrives with every change of the player's record, but is reported once per player.
        distinct(),
      )
      .subscribe((uuid) => this.scriptLoaderService.loadSportradarRegistrationFinish(uuid));
  }

  private report(userUuid: string, registrationStatus: 'base' | 'full'): void {
    this.analyticsService.generateRegistrationEvent(userUuid, registrationStatus);
    // Not awaited, so a slow tracker doesn't hold up the registration.
    void this.appMetricaService.reportCustomEvent('registration', { userUuid, registrationStatus });
  }
}
