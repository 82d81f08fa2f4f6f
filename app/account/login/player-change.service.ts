import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { AuthStateService } from '../../platform/base/auth-state.service';
import type { SessionTokens } from '../../platform/base/session-tokens';
import { LoginService } from '../../platform/account/login.service';
import type { UserInfo } from '../../platform/account/player-records';
import { SessionOwnerService } from '../../platform/account/session-owner.service';
import { UserInfoService } from '../../platform/account/user-info.service';
import { ScriptLoaderService } from '../../platform/start-up/script-loader.service';
import { DialogService } from '../../shared/dialogs/dialog.service';

/**
 * A link can bring the session of another player, and whoever pays in next would pay in for him. So the
 * one who is logged in stays it until he agrees.
 */
@Service()
export class PlayerChangeService {
  private readonly translateService = inject(TranslateService);
  private readonly authStateService = inject(AuthStateService);
  private readonly loginService = inject(LoginService);
  private readonly sessionOwnerService = inject(SessionOwnerService);
  private readonly userInfoService = inject(UserInfoService);
  private readonly scriptLoaderService = inject(ScriptLoaderService);
  private readonly dialogService = inject(DialogService);

  /** For the session that the address of this visit brought. */
  async askForOffered(): Promise<void> {
    const { offered } = this.authStateService;
    if (offered) await this.offer(offered);
  }

  /** Resolves to whether the player has changed. The question begins with the news, if there are any. */
  async offer(session: SessionTokens, news = ''): Promise<boolean> {
    const [current, other] = await Promise.all([
      this.userInfoService.getIUserInfo(),
      this.sessionOwnerService.find(session),
    ]);
    if (!other || other.uuid === current?.uuid) return false;
    // The operator may have ended the running session long ago: then nobody is to be asked.
    if (current && !(await this.isWanted(current, other, news))) return false;
    this.scriptLoaderService.logoutFastTrackScript();
    this.loginService.changePlayer(session);
    return true;
  }

  private async isWanted(current: UserInfo, other: UserInfo, news: string): Promise<boolean> {
    const names = { current: current.username, other: other.username };
    const translate = (key: string) => this.translateService.instant(key, names) as string;
    const question = translate('account.other_player_question');
    // The answer may come while the alert is still on its way in.
    return new Promise((answer, fail) => {
      this.dialogService
        .openAlert({
          header: translate('account.other_player'),
          message: news ? `${news}\n\n${question}` : question,
          buttons: [
            // A tap outside and Escape count as this one.
            {
              text: translate('account.keep_player'),
              role: 'cancel',
              handler: () => answer(false),
            },
            { text: translate('account.change_player'), handler: () => answer(true) },
          ],
        })
        .catch(fail);
    });
  }
}
