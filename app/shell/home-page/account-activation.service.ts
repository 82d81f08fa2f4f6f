/*
 * Turns the two values from an activation link into a logged-in player. The reply to the
 * activation may carry a token, which is exchanged for a session; the session is then handed to
 * the player change, and tracking and the offer of push messages follow. Without a session the
 * player sees the server's message instead. The steps run strictly one after another, and a failed
 * request rejects the returned promise.
 */
import { inject, Injector, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { PlayerChangeService } from '../../account/login/player-change.service';
import { RegistrationService } from '../../platform/account/registration.service';
import { SessionOwnerService } from '../../platform/account/session-owner.service';
import { ScriptLoaderService } from '../../platform/base/outside/script-loader.service';
import { OvixResponse } from '../../platform/base/requests/ovix-response';
import { whenFirstScreenStands } from '../../shared/after-first-screen';
import { ModalsHelperService } from '../../shared/dialogs/modals-helper.service';
import { offerPushMessages } from '../guards/push-consents';

/** The link of an activation mail activates the account and logs the new player in. */
@Service()
export class AccountActivationService {
  private readonly injector = inject(Injector);
  private readonly translateService = inject(TranslateService);
  private readonly registrationService = inject(RegistrationService);
  private readonly sessionOwnerService = inject(SessionOwnerService);
  private readonly scriptLoaderService = inject(ScriptLoaderService);
  private readonly modalsHelperService = inject(ModalsHelperService);
  private readonly playerChangeService = inject(PlayerChangeService);

  async activate(id: string, em: string): Promise<void> {
    const reply = await firstValueFrom(this.registrationService.activateAccount(id, em));
    const extkn = reply.data?.extkn;
    // The token is valid for a short time only, so it is redeemed at once.
    const session = extkn ? await this.sessionOwnerService.redeem(extkn) : null;
    // Everything below can put something on the screen, so it waits for the first screen. The
    // redeeming above must stay ahead of this wait, or the token could expire meanwhile.
    await firstValueFrom(whenFirstScreenStands());
    if (!session) {
      const title = this.translateService.instant('router.activate') as string;
      return this.modalsHelperService.openDefaultModal(title, reply.message);
    }
    // A refused change of player ends the activation here: neither the login is tracked nor push
    // messages are offered.
    if (!(await this.playerChangeService.begin(session, reply.message))) return;
    this.trackLogin(reply, id);
    // The injector is passed on because inject() no longer works after an await.
    await offerPushMessages(this.injector);
  }

  /**
   * The registration scripts load only for the status OK, the login script for any status. A reply
   * with another status that still brought a session therefore counts as a login, but not as a
   * registration.
   */
  private trackLogin({ ovixResponseStatus }: OvixResponse, accountId: string): void {
    if (ovixResponseStatus === 'OK') {
      this.scriptLoaderService.loadSportradarRegistrationStart();
      this.scriptLoaderService.loadClickDimensionRegistrationStart();
    }
    this.scriptLoaderService.loadSportradarLogin(accountId);
  }
}
