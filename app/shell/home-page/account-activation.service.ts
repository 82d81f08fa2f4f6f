import { inject, Injector, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { combineLatest, firstValueFrom, map, Observable, take } from 'rxjs';
import { PlayerChangeService } from '../../account/login/player-change.service';
import { AuthStateService } from '../../platform/base/auth-state.service';
import { RegistrationService } from '../../platform/account/registration.service';
import { UserInfoService } from '../../platform/account/user-info.service';
import { OvixResponse } from '../../platform/base/ovix-response';
import { ScriptLoaderService } from '../../platform/start-up/script-loader.service';
import { whenFirstScreenStands } from '../../shared/after-first-screen';
import { ModalsHelperService } from '../../shared/dialogs/modals-helper.service';
import { offerPushMessages } from '../guards/push-consents';

/** The link of an activation mail logs the new player in. */
@Service()
export class AccountActivationService {
  private readonly injector = inject(Injector);
  private readonly translateService = inject(TranslateService);
  private readonly registrationService = inject(RegistrationService);
  private readonly authStateService = inject(AuthStateService);
  private readonly userInfoService = inject(UserInfoService);
  private readonly scriptLoaderService = inject(ScriptLoaderService);
  private readonly modalsHelperService = inject(ModalsHelperService);
  private readonly playerChangeService = inject(PlayerChangeService);

  /** Emits once: false when the link logs the new player in, true when everything stays as it was. */
  activate(id: string, em: string): Observable<boolean> {
    return combineLatest([
      this.registrationService.activateAccount(id, em),
      // `get` waits for the texts, which may still be loading.
      this.translateService.get('router.activate') as Observable<string>,
    ]).pipe(
      take(1),
      map(([reply, title]) => {
        const extkn = reply.data?.extkn;
        if (!extkn) void this.modalsHelperService.openDefaultModal(title, reply.message);
        else if (this.authStateService.isAuthenticated()) {
          // The page opens for the player who is logged in. The question whether to
          // change to the new one follows.
          void this.offerChange(reply, extkn, id, title);
        } else {
          this.logIn(reply, extkn, id);
          return false;
        }
        return true;
      }),
    );
  }

  private logIn(reply: OvixResponse, extkn: string, accountId: string): void {
    this.authStateService.setExtkn(extkn);
    this.userInfoService.pollAndSaveIUserInfo(false);
    this.trackLogin(reply, accountId);
  }

  private async offerChange(
    reply: OvixResponse,
    extkn: string,
    accountId: string,
    title: string,
  ): Promise<void> {
    // The token is valid for a short time only, so it is redeemed before the player is asked.
    const session = await firstValueFrom(this.authStateService.redeem(extkn)).catch(() => null);
    await firstValueFrom(whenFirstScreenStands());
    if (!session) return this.modalsHelperService.openDefaultModal(title, reply.message);
    if (!(await this.playerChangeService.offer(session, reply.message))) return;
    this.trackLogin(reply, accountId);
    await offerPushMessages(this.injector);
  }

  private trackLogin({ ovixResponseStatus }: OvixResponse, accountId: string): void {
    if (ovixResponseStatus === 'OK') {
      this.scriptLoaderService.loadSportradarRegistrationStart();
      this.scriptLoaderService.loadClickDimensionRegistrationStart();
    }
    this.scriptLoaderService.loadSportradarLogin(accountId);
  }
}
