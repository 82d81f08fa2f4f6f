import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, effect, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom, map, Subject, takeUntil } from 'rxjs';
import { UserService } from '../../../platform/account/user.service';
import { GlobalConfig, StartPage } from '../../../platform/base/configuration/global-config';
import { ParameterStore } from '../../../platform/base/configuration/parameter-store';
import { hasAnyText } from '../../../platform/base/configuration/settings';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { defaultLobby, type LobbyImplementation } from '../../../platform/casino/lobby-info';
import { LobbyService } from '../../../platform/casino/lobby.service';
import { FaceService } from '../../../platform/start-up/face.service';
import { closeOnLogout } from '../../../shared/dialogs/close-on-logout';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { ModalsHelperService } from '../../../shared/dialogs/modals-helper.service';
import { nameDialog } from '../../../shared/dialogs/name-dialog';
import { playerText } from '../../../shared/player-text';

/** The message that ends the registration. */
export interface SuccessMessage {
  title: string;
  message: string;
  backToHome: boolean;
  showCheckMark: boolean;
}

/** `lobby` is the kind that the operator must have for this page. */
const homePageSelections: { code: StartPage; text: string; lobby?: LobbyImplementation }[] = [
  { code: 'OFFER', text: 'header.main_menu_bets' },
  { code: 'LIVE', text: 'global.live' },
  { code: 'CASINO_SLOT', text: 'header.main_menu_casino', lobby: 'classic' },
  { code: 'CASINO_LIVE', text: 'header.main_menu_live_casino', lobby: 'live' },
  { code: 'VIRTUAL', text: 'header.main_menu_virtual_betting', lobby: 'virtual' },
  { code: 'TOURNAMENTS', text: 'tournament_title' },
];

/** The player chooses with which page the client opens for him, and its theme. */
@Component({
  selector: 'tq-home-page-selection',
  templateUrl: './home-page-selection.component.html',
  styleUrl: './home-page-selection.component.css',
  imports: [NgTemplateOutlet, TranslatePipe],
})
export class HomePageSelectionComponent {
  /** Null when the registration is finished on a page of its own. */
  private readonly dialog = inject(IonModalToken, { optional: true });
  private readonly authStateService = inject(AuthStateService);
  private readonly userService = inject(UserService);
  private readonly faceService = inject(FaceService);
  private readonly dialogService = inject(DialogService);
  private readonly modalsHelperService = inject(ModalsHelperService);
  protected readonly viewTypeService = inject(ViewTypeService);
  private readonly text = playerText();

  /** "finish-registration": the last step of the registration. "favorite-game": a dialog of its own. */
  readonly type = input('');
  readonly dataForModal = input<SuccessMessage>();

  private readonly lobbies = toSignal(inject(LobbyService).getILobbiesInfo());
  protected readonly homePageSelections = computed(() => {
    const lobbies = this.lobbies();
    const hasTournaments = ParameterStore.getTournamentIds().length > 0;
    return homePageSelections.filter(({ code, lobby }) => {
      if (code === 'TOURNAMENTS') return hasTournaments;
      return !lobby || !lobbies || defaultLobby(lobbies, lobby);
    });
  });
  protected readonly themes = [
    { isLight: true, text: 'theme.light' },
    { isLight: false, text: 'theme.dark' },
  ];
  protected readonly showFaceModeInRegistration = hasAnyText('showFaceModeInRegistration');
  protected readonly showFaceModeInUserDetails = hasAnyText('showFaceModeInUserDetails');

  protected readonly selectedHomePage = signal(GlobalConfig.homePageConfig);
  protected readonly modeLightDark = toSignal(this.faceService.getBackgroundThemeFavSubject());
  private readonly modeLightDarkOnLoad = this.faceService.backgroundTheme;
  protected readonly isSaving = signal(false);
  /** Emits when the player goes on; he need not wait for an answer. */
  private readonly leaving = new Subject<void>();

  /** The registration ends only once, although the buttons can be pressed until the dialog has closed. */
  private isFinished = false;

  constructor() {
    closeOnLogout();
    effect(() => {
      if (this.type() !== 'favorite-game') return;
      nameDialog(this.dialog!, this.text('change_favorite_game'));
    });
  }

  protected changeSelection(code: StartPage): void {
    this.selectedHomePage.update((selected) => (selected === code ? undefined : code));
  }

  protected changeTheme(isLight: boolean): void {
    if (isLight !== this.modeLightDark()) {
      this.faceService.addOrRemoveBackgroundThemeFavorite(isLight);
    }
  }

  protected confirm(): void {
    if (this.type() === 'favorite-game') void this.favoriteGameSelection();
    else void this.finishRegistrationSelection(false);
  }

  protected async finishRegistrationSelection(skip: boolean): Promise<void> {
    if (this.isFinished || (!skip && !(await this.save()))) return;
    this.isFinished = true;
    await this.closeModal(false);
    const { title, message } = this.dataForModal()!;
    await this.modalsHelperService.openDefaultModal(title, message, true, undefined, true);
  }

  private async favoriteGameSelection(): Promise<void> {
    const isChanged = this.selectedHomePage() !== GlobalConfig.homePageConfig;
    if (!isChanged || (await this.save())) await this.closeModal(false);
  }

  /** `revert` puts back the theme with which the dialog was opened. */
  protected async closeModal(revert: boolean): Promise<void> {
    this.leaving.next();
    if (revert) this.changeTheme(this.modeLightDarkOnLoad);
    await this.dialog?.dismiss();
  }

  /** Whether the start page is stored. When that fails, the player is told, and his choice stays. */
  private async save(): Promise<boolean> {
    if (this.isSaving()) return false;
    this.isSaving.set(true);
    try {
      const request = this.userService.updateAndSaveUserWithHomePage(this.selectedHomePage());
      const answer = request.pipe(
        map(() => true),
        takeUntil(this.leaving),
      );
      return await firstValueFrom(answer, { defaultValue: false });
    } catch {
      // The player already knows that his session has ended.
      if (!this.authStateService.isAuthenticated()) return false;
      await this.dialogService.openAlert({
        subHeader: this.text('global.error'),
        message: this.text('account.no_answer'),
        buttons: ['OK'],
      });
      return false;
    } finally {
      this.isSaving.set(false);
    }
  }
}
