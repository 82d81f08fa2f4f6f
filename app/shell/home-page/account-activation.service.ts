import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { combineLatest, map, Observable, take, tap } from 'rxjs';
import { AuthStateService } from '../../platform/base/auth-state.service';
import { RegistrationService } from '../../platform/account/registration.service';
import { UserInfoService } from '../../platform/account/user-info.service';
import { OvixResponse } from '../../platform/base/ovix-response';
import { ScriptLoaderService } from '../../platform/start-up/script-loader.service';
import { ModalsHelperService } from '../../shared/dialogs/modals-helper.service';

/** The link of an activation mail logs the new player in. */
@Service()
export class AccountActivationService {
  private readonly translateService = inject(TranslateService);
  private readonly registrationService = inject(RegistrationService);
  private readonly authStateService = inject(AuthStateService);
  private readonly userInfoService = inject(UserInfoService);
  private readonly scriptLoaderService = inject(ScriptLoaderService);
  private readonly modalsHelperService = inject(ModalsHelperService);

  /** Emits once: false when the player is logged in. */
  activate(id: string, em: string): Observable<boolean> {
    return combineLatest([
      this.registrationService.activateAccount(id, em),
      // The first texts may still be loading.
      this.translateService.get('router.activate') as Observable<string>,
    ]).pipe(
      take(1),
      tap(([reply, title]) => {
        if (reply.data?.extkn) this.logIn(reply, reply.data.extkn, id);
        else void this.modalsHelperService.openDefaultModal(title, reply.message);
      }),
      map(([reply]) => !reply.data?.extkn),
    );
  }

  private logIn(reply: OvixResponse, extkn: string, accountId: string): void {
    this.authStateService.setExtkn(extkn);
    this.userInfoService.pollAndSaveIUserInfo(false);
    if (reply.ovixResponseStatus === 'OK') {
      this.scriptLoaderService.loadSportradarRegistrationStart();
      this.scriptLoaderService.loadClickDimensionRegistrationStart();
    }
    this.scriptLoaderService.loadSportradarLogin(accountId);
  }
}
