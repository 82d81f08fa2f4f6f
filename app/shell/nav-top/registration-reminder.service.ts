import { computed, inject, Injector, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';
import { UserInfoService } from '../../platform/account/user-info.service';
import { ModalsHelperService } from '../../shared/dialogs/modals-helper.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { ShownPageService } from '../shown-page/shown-page.service';

export const waitsForApproval = 4;

/** Reminds players of the second step of their registration, in the bar or under it. */
@Service()
export class RegistrationReminderService {
  private readonly injector = inject(Injector);
  private readonly shownPageService = inject(ShownPageService);
  private readonly modalsHelperService = inject(ModalsHelperService);
  private readonly userInfoService = inject(UserInfoService);

  /** Null until it is known who plays. The newest answer counts, also after a quick change of players. */
  readonly player = toSignal(
    this.userInfoService
      .getUSerInfoSubs()
      .pipe(switchMap(() => this.userInfoService.getIUserInfo())),
    { initialValue: null },
  );
  /** A dialog is on its way; a second tap must not open another. */
  readonly isOpening = toSignal(this.modalsHelperService.getLoadingModalAsObs());

  readonly isDue = computed(() => {
    const status = this.player()?.registrationStatus;
    const isUnfinished = status !== undefined && status !== null && status !== waitsForApproval;
    return isUnfinished && !this.isAtRegistration();
  });

  async goToFinishRegistration(): Promise<void> {
    this.modalsHelperService.setLoadingModal(true);
    try {
      const { FinishRegistrationService } =
        await import('../../account/registration/finish-registration.service');
      await this.injector.get(FinishRegistrationService).goToFinishRegistration(this.player());
    } finally {
      this.modalsHelperService.setLoadingModal(false);
    }
  }

  private isAtRegistration(): boolean {
    const { address } = this.shownPageService.page();
    return address === `/${encodeURI(AppNavigationRoutes.FINISH_REGISTRATION)}`;
  }
}
