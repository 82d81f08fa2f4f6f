import { Component, computed, ElementRef, inject, input, signal } from '@angular/core';
import { Router } from '@angular/router';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import type { GameSize, LobbyGame } from '../../platform/casino/lobby';
import { LobbyHelperService } from '../../platform/casino/lobby-helper.service';
import { CasinoGameExternalImageService } from '../../platform/content/casino-game-external-image.service';
import { LocalAnalyticsService } from '../../shared/analytics/local-analytics.service';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { focusInPlace } from '../../shared/focus/focus-in-view';
import { cssUrl } from '../../shared/markup/css-url';
import { GameBadgesComponent } from './game-badges.component';
import { LobbyGamePlayComponent } from './lobby-game-play.component';

/**
 * The tile of a game. A tap opens the dialog with the ways to play; on the desktop they appear over the picture
 * while the pointer or the keyboard is there.
 */
@Component({
  selector: 'tq-lobby-game',
  templateUrl: './lobby-game.component.html',
  styleUrl: './lobby-game.component.css',
  host: {
    '[class]': 'sizeClass()',
    '[style.grid-area]': 'area()',
    '(click)': 'reportClick()',
    '(mouseenter)': 'showOptions(true)',
    '(mouseleave)': 'showOptions(false)',
    '(focusin)': 'showOptions(true)',
    '(focusout)': 'leave($event)',
  },
  imports: [GameBadgesComponent, LobbyGamePlayComponent],
})
export class LobbyGameComponent {
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly imageService = inject(CasinoGameExternalImageService);
  private readonly lobbyHelperService = inject(LobbyHelperService);
  private readonly localAnalyticsService = inject(LocalAnalyticsService);
  private readonly dialogService = inject(DialogService);
  private readonly router = inject(Router);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly game = input.required<LobbyGame>();
  readonly lobbyImplementation = input('');
  /** A tile of double size in a home room. */
  readonly enlargeGame = input(false);
  /** 1 is the normal size. */
  readonly scaleFactor = input<number>();
  /** Undefined for a tile as large as most others of its home room. */
  readonly gameSize = input<GameSize>();

  protected readonly showGameOptions = signal(false);
  protected readonly picture = computed(() => this.imageService.getPicture(this.game().casinoGame));
  protected readonly background = computed(() => this.picture() && cssUrl(this.picture()));
  protected readonly hasBadges = computed(
    () => !this.lobbyHelperService.isGamesOfTypeVirtualForDisplay(this.game().casinoGame),
  );
  protected readonly area = computed(() => {
    const size = this.gameSize()?.size;
    return size && `span ${size} / span ${size}`;
  });
  protected readonly sizeClass = computed(() => {
    const scale = this.scaleFactor() ?? 1;
    if (this.enlargeGame()) return 'casino--game--inner casino-game-qq-inner-double';
    if (scale === 1) return 'casino--game--inner casino-game-qq-inner';
    return `casino--game--inner casino-game-qq-inner-${scale < 1 ? 'smaller' : 'bigger'}`;
  });

  protected showOptions(show: boolean): void {
    this.showGameOptions.set(show && this.viewTypeService.isViewTypeDesktop());
  }

  protected leave({ currentTarget, relatedTarget }: FocusEvent): void {
    const tile = currentTarget as HTMLElement;
    const isInside = tile.contains(relatedTarget as Node | null);
    if (!isInside && !tile.matches(':hover')) this.showOptions(false);
  }

  /** Of interest after a search. On the desktop a click on one of the buttons counts as well. */
  protected reportClick(): void {
    this.localAnalyticsService.emitClickedSearchDataChangeSubject(this.game().casinoGame.gameName);
  }

  protected toggleDialog(): void {
    if (this.viewTypeService.isViewTypeDesktop()) {
      // Only a keyboard gets here: the pointer has the ways to play above the picture. It goes on before them, because
      // the next Enter on one of them would start the game for money.
      const name = this.element.querySelector<HTMLElement>('.name');
      if (name) focusInPlace(name);
      return;
    }
    void this.dialogService.openDialog({
      page: this.router.url,
      component: LobbyGamePlayComponent,
      componentProps: {
        tile: this.game,
        picture: this.picture(),
        lobbyImplementation: this.lobbyImplementation(),
      },
      cssClass: 'popup-modal game-play-modal',
    });
  }
}
