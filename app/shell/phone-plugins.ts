import { inject, Injector, runInInjectionContext } from '@angular/core';
import { switchMap, take } from 'rxjs';
import { settingOf } from '../platform/base/configuration/settings';
import { AnalyticsService } from '../platform/base/outside/analytics.service';
import { AppMetricaService } from '../shared/analytics/app-metrica.service';
import { FirebaseAnalyticsService } from '../shared/analytics/firebase-analytics.service';
import { latePart } from '../shared/client-parts';
import { UtilsService } from '../shared/platform-checks/utils.service';
import { StatusBarService } from './status-bar.service';

const STATUS_BAR_COLOR = '#1b2c4c';

const plugins: (() => void | Promise<void>)[] = [
  () => inject(StatusBarService).setBackgroundColor({ color: STATUS_BAR_COLOR }),
  () => inject(StatusBarService).setStyle({ style: 'DARK' }),
  () => inject(FirebaseAnalyticsService).initialize(),
  startPushMessages,
  startMarketingAnalytics,
  () => inject(AppMetricaService).initAppMetrica(),
];

/** Starts the plugins of the phone as soon as it is ready. In a browser, most of them do nothing. */
export function startPhonePlugins(): void {
  const injector = inject(Injector);
  inject(UtilsService)
    .platformReadyObs()
    .pipe(take(1))
    .subscribe(() => void startInTurn(injector));
}

/** One after the other, as the plugins of a phone want it. One that fails does not stop the next. */
async function startInTurn(injector: Injector): Promise<void> {
  for (const start of plugins) {
    try {
      await runInInjectionContext(injector, start);
    } catch (error) {
      console.error('Plugin not started', error);
    }
  }
}

/** The next plugins do not wait: the player may take his time to allow messages. */
function startPushMessages(): void {
  const injector = inject(Injector);
  latePart(() => import('./push/start-push'))
    .pipe(switchMap(({ startPush }) => startPush(injector)))
    .subscribe({ error: (error: unknown) => console.error('No push messages', error) });
}

function startMarketingAnalytics(): void {
  // null switches these analytics off, but a missing setting does not.
  if (settingOf('additionalGoogleTagsId') === null) return;
  inject(AnalyticsService).init(inject(UtilsService).identifyDeviceType());
}
