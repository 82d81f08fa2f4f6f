import { inject, Service } from '@angular/core';
import { LoginService } from '../../platform/account/login.service';
import { SessionOwnerService } from '../../platform/account/session-owner.service';
import { UserInfoService } from '../../platform/account/user-info.service';
import { ScriptLoaderService } from '../../platform/base/outside/script-loader.service';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import type { SessionTokens } from '../../platform/base/session/session-tokens';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { playerText } from '../../shared/player-text';
import { LoginHandlerService } from '../../shared/player/login-handler.service';

/**
 * A link can bring a session, and anybody can send such a link. Whoever came in unasked could pay in to a
 * stranger's account, so the session begins only when he has read its name and agrees. Only a visitor who has just
 * activated his account is not asked.
 */
@Service()
export class PlayerChangeService {
  private readonly text = playerText();
  private readonly authStateService = inject(AuthStateService);
  private readonly loginService = inject(LoginService);
  private readonly loginHandlerService = inject(LoginHandlerService);
  private readonly sessionOwnerService = inject(SessionOwnerService);
  private readonly userInfoService = inject(UserInfoService);
  private readonly scriptLoaderService = inject(ScriptLoaderService);
  private readonly dialogService = inject(DialogService);

  /** Asks about the session that came with the address of this visit. */
  async askForOffered(): Promise<void> {
    const { offered } = this.authStateService;
    if (offered) await this.change(offered, { asksVisitors: true });
  }

  /**
   * Logs in the player who has just activated his account, and resolves to whether he is logged in. When somebody
   * else is, that player is asked first, and `news` stands above the question.
   */
  begin(session: SessionTokens, news: string): Promise<boolean> {
    return this.change(session, { asksVisitors: false, news });
  }

  private async change(
    session: SessionTokens,
    { asksVisitors, news = '' }: { asksVisitors: boolean; news?: string },
  ): Promise<boolean> {
    const [current, other] = await Promise.all([
      this.userInfoService.getIUserInfo(),
      this.sessionOwnerService.find(session),
    ]);
    if (!other || other.userInfo.uuid === current?.uuid) return false;
    const { username } = other.userInfo;
    const asks = asksVisitors || current !== null;
    if (asks && !(await this.isWanted(username, current?.username, news))) return false;
    if (current) this.scriptLoaderService.logoutFastTrackScript();
    // The link in the address leads to a page of its own, that of the activation mail to the start page.
    const place = asksVisitors ? this.loginHandlerService.placeToGoOn() : '';
    this.loginService.takeOver({ ...session, ...other }, place);
    return true;
  }

  private isWanted(other: string, current: string | undefined, news: string): Promise<boolean> {
    const translate = (key: string) => this.text(key, { current, other });
    const loggedIn = current ? translate('account.current_player') : '';
    const message = [news, loggedIn, translate('account.other_player_hint')];
    // The player can answer before `openAlert` has completed, so the buttons settle
    // the promise themselves.
    return new Promise((answer, fail) => {
      this.dialogService
        .openAlert({
          header: translate('account.other_player'),
          message: message.filter(Boolean).join('\n\n'),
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
