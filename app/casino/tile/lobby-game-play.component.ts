import { Component, computed, inject, input, type Signal, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { translate, TranslatePipe } from '@ngx-translate/core';
import { UserInfoService } from '../../platform/account/user-info.service';
import { formatNumber } from '../../platform/base/figures/number-format';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { CurrentPlayerService } from '../../platform/base/session/current-player.service';
import { providerOf } from '../../platform/casino/game-providers';
import type { LobbyGame } from '../../platform/casino/lobby';
import { LobbyHelperService } from '../../platform/casino/lobby-helper.service';
import { DialogTitleComponent } from '../../shared/dialogs/dialog-title/dialog-title.component';
import { READING_MS } from '../../shared/taps/meant-presses';
import { ReadFirstDirective } from '../../shared/taps/read-first.directive';
import { GameLaunchService } from '../launch/game-launch.service';
import { GameBadgesComponent } from './game-badges.component';
import { JackpotCarouselCounterComponent } from './jackpot-carousel-counter.component';

/** The player who has pressed "Play" on one tile knows where it appears on all others. */
let playIsKnownTo = '';

/** Enough to stop a finger that is on its way. */
const glanceMs = 300;

/** The ways to play a game: as a dialog on the phone, over the tile on the desktop. */
@Component({
  selector: 'tq-lobby-game-play',
  templateUrl: './lobby-game-play.component.html',
  styleUrl: './lobby-game-play.component.css',
  host: { '[class.dialog]': 'isDialog' },
  imports: [
    DialogTitleComponent,
    GameBadgesComponent,
    JackpotCarouselCounterComponent,
    ReadFirstDirective,
    TranslatePipe,
  ],
})
export class LobbyGamePlayComponent {
  private readonly dialog = inject(IonModalToken, { optional: true });
  private readonly gameLaunchService = inject(GameLaunchService);
  private readonly lobbyHelperService = inject(LobbyHelperService);
  private readonly player = toSignal(inject(UserInfoService).getUserInfoSubs());
  private readonly playerId = inject(CurrentPlayerService).uuid;
  protected readonly authStateService = inject(AuthStateService);

  /** As a signal, because a dialog would keep the game as it was: the limits of its table may come later. */
  readonly tile = input.required<Signal<LobbyGame>>();
  /** Address of the game's picture. */
  readonly picture = input.required<string>();
  readonly lobbyImplementation = input('');

  protected readonly game = computed(() => this.tile()());
  protected readonly formatNumber = formatNumber;
  protected readonly isDialog = this.dialog !== null;
  /**
   * Over a tile it appears under the pointer, where a fast click would start the game for money. A dialog comes while the
   * finger may be on its way to another tile.
   */
  protected readonly comesUnread =
    this.isDialog ||
    (this.authStateService.isAuthenticated() && playIsKnownTo !== this.playerId.get());
  protected readonly readingMs = (): number => (this.isDialog ? glanceMs : READING_MS);
  protected readonly showLimit = signal(false);
  private readonly tableWord = translate('casino.table');
  protected readonly name = computed(() => {
    const { gameName, gameId } = this.game().casinoGame;
    const table = gameId.split('_').at(-1);
    return this.lobbyImplementation() === 'live'
      ? `${gameName},\u00a0${this.tableWord()} ${table}`
      : gameName;
  });
  protected readonly isFavorite = computed(() => {
    const { gameId, provider } = this.game().casinoGame;
    return this.lobbyHelperService.isFavorite(gameId, provider);
  });
  protected readonly showFinishRegistrationButton = computed(
    () => (this.player()?.registrationStatus ?? null) !== null,
  );
  protected readonly showPlayForFun = computed(() => {
    const isVirtualPlayer =
      this.lobbyImplementation() === 'virtual' && this.authStateService.isAuthenticated();
    return this.game().casinoGame.demoAvailable && !isVirtualPlayer;
  });
  /** The player chooses the limits of such a table before he enters it. */
  protected readonly hasLimits = computed(() => providerOf(this.game().casinoGame).hasLimits);
  protected readonly usedInEGTJackpot = computed(
    () => providerOf(this.game().casinoGame).jackpot?.system === 'egt',
  );

  protected saveFavoriteCasinoGame(): void {
    this.lobbyHelperService.saveFavoriteCasinoGame(this.game());
  }

  protected playForReal(): void {
    playIsKnownTo = this.playerId.get() ?? '';
    if (this.hasLimits()) this.showLimit.update((isShown) => !isShown);
    else void this.login(false);
  }

  protected async login(demo: boolean, limitId?: string): Promise<void> {
    const { casinoGame } = this.game();
    const selectedLimitId = limitId ?? casinoGame.limits?.[0]?.limitID;
    await this.dialog?.dismiss();
    this.gameLaunchService.start({ ...casinoGame, selectedLimitId }, demo, this.picture());
  }

  protected async goToFinishRegistration(): Promise<void> {
    await this.dialog?.dismiss();
    await this.gameLaunchService.goToFinishRegistration();
  }
}
