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
 * A link can bring the session of another player. Taking it over unasked could let somebody pay in to a
 * stranger's account, so the player who is logged in stays logged in until he agrees.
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

  /** Asks about the session that came with the address of this visit. */
  async askForOffered(): Promise<void> {
    const { offered } = this.authStateService;
    if (offered) await this.offer(offered);
  }

  /**
   * Asks the player whether to change to the other player's session, and resolves to whether he did.
   * `news` is shown above the question.
   */
  async offer(session: SessionTokens, news = ''): Promise<boolean> {
    const [current, other] = await Promise.all([
      this.userInfoService.getIUserInfo(),
      this.sessionOwnerService.find(session),
    ]);
    if (!other || other.uuid === current?.uuid) return false;
    // Without a current player the operator has already ended the old session, and
    // there is nobody to ask.
    if (current && !(await this.isWanted(current, other, news))) return false;
    this.scriptLoaderService.logoutFastTrackScript();
    this.loginService.changePlayer(session);
    return true;
  }

  private async isWanted(current: UserInfo, other: UserInfo, news: string): Promise<boolean> {
    const names = { current: current.username, other: other.username };
    const translate = (key: string) => this.translateService.instant(key, names) as string;
    const question = translate('account.other_player_question');
    // The player can answer before `openAlert` has completed, so the buttons settle
    // the promise themselves.
    return new Promise((answer, fail) => {
      this.dialogService
        .openAlert({
          header: translate('account.other_player'),
          message: news ? `${news}\n\n${question}` : question,
          buttons: [
            // The kit also calls the handler of the "cancel" button after a tap outside or Escape.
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
