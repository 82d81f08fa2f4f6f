import { computed, inject, Service } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { filter, of, switchMap, take } from 'rxjs';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { SiteInfoMessageService } from '../../platform/start-up/site-info-message.service';
import { whenFirstScreenStands } from '../../shared/after-first-screen';
import { latePart } from '../../shared/client-parts';
import { PlatformService } from '../../shared/platform-checks/platform.service';

/**
 * With the offline worker the scripts are stored on the device, so loading them does
 * not delay the first odds.
 */
const areScriptsAtHand = () => 'serviceWorker' in navigator && !!navigator.serviceWorker.controller;

/**
 * The parts of the header that only logged-in players see, and the notices under it. Visitors do not
 * download them. Once loaded, they are shown at once on every further page.
 */
@Service()
export class HeaderPartsService {
  private readonly authStateService = inject(AuthStateService);
  private readonly isIosApplication = inject(PlatformService).isIosApplication();
  private readonly siteInfoMessage = toSignal(
    inject(SiteInfoMessageService).siteInfoMessageChanged,
  );
  private readonly areNeeded = computed(
    () =>
      this.authStateService.isAuthenticated() ||
      Boolean(this.siteInfoMessage()) ||
      this.isIosApplication,
  );

  readonly parts = toSignal(
    toObservable(this.areNeeded).pipe(
      filter(Boolean),
      take(1),
      switchMap(() => (areScriptsAtHand() ? of(true) : whenFirstScreenStands())),
      switchMap(() => latePart(() => import('./header-parts'))),
    ),
  );
}
