import { computed, inject, Service } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { filter, switchMap, take } from 'rxjs';
import { AuthStateService } from '../../platform/account/auth-state.service';
import { SiteInfoMessageService } from '../../platform/start-up/site-info-message.service';
import { latePart } from '../../shared/client-parts';
import { PlatformService } from '../../shared/platform-checks/platform.service';

/**
 * What only players see of the header, and the notices under it. Visitors do without the download; once
 * here, the parts stand on each further page at once.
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
      switchMap(() => latePart(() => import('./header-parts'))),
    ),
  );
}
