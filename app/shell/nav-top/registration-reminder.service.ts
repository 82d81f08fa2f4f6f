import { computed, inject, Injector, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { waitsForApproval } from '../../platform/account/player-records';
import { UserInfoService } from '../../platform/account/user-info.service';
import { partForPress } from '../../shared/dialogs/belong-to-page';
import { ModalsHelperService } from '../../shared/dialogs/modals-helper.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { ShownPageService } from '../shown-page/shown-page.service';

/** Reminds players to finish the second step of their registration, in the header or under it. */
@Service()
export class RegistrationReminderService {
  private readonly injector = inject(Injector);
  private readonly shownPageService = inject(ShownPageService);
  private readonly router = inject(Router);
  private readonly modalsHelperService = inject(ModalsHelperService);

  /** null until the player's record has arrived. */
  readonly player = toSignal(inject(UserInfoService).getUserInfoSubs(), { requireSync: true });
  /** A dialog is loading. A second tap must not open another one. */
  readonly isOpening = toSignal(this.modalsHelperService.getLoadingModalAsObs());

  readonly isDue = computed(() => {
    const status = this.player()?.registrationStatus;
    const isUnfinished = status !== undefined && status !== null && status !== waitsForApproval;
    return isUnfinished && !this.isAtRegistration();
  });

  async goToFinishRegistration(): Promise<void> {
    if (this.isOpening()) return;
    this.modalsHelperService.setLoadingModal(true);
    try {
      const file = await partForPress(
        this.router,
        import('../../shared/player/finish-registration.service'),
      );
      if (!file) return;
      await this.injector.get(file.FinishRegistrationService).goToFinishRegistration(this.player());
    } finally {
      this.modalsHelperService.setLoadingModal(false);
    }
  }

  private isAtRegistration(): boolean {
    const { address } = this.shownPageService.page();
    return address === `/${encodeURI(AppNavigationRoutes.FINISH_REGISTRATION)}`;
  }
}
