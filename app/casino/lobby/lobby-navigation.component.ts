/*
 * Narrows the rooms and tags of a lobby to those that the bar may show, and turns a click or the
 * answer of the chooser dialog into a new place for `LobbyHandlerService`. It stores no choice
 * itself: what is marked follows from the `place` input. Bar and dialog end in the same two
 * methods, `selectRoom` and `selectTag`, so both build places alike. The host is hidden while the
 * search is selected.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import type { Lobby } from '../../platform/casino/lobby';
import { favoritesRoom, LobbyHelperService } from '../../platform/casino/lobby-helper.service';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { ArrowsComponent } from '../../shared/scrolling/arrows.component';
import { HorizontalScrollDirective } from '../../shared/scrolling/horizontal-scroll.directive';
import { LobbyHandlerService, type LobbyState, overview } from '../state/lobby-handler.service';
import { LobbySearchService } from '../state/lobby-search.service';
import type { LobbyChoice } from './lobby-navigation-modal.component';

/** The bar with the rooms of a lobby. */
@Component({
  selector: 'tq-lobby-navigation',
  templateUrl: './lobby-navigation.component.html',
  styleUrl: './lobby-navigation.component.css',
  host: { '[hidden]': 'lobbySearchService.getSearchSelected()' },
  imports: [ArrowsComponent, HorizontalScrollDirective, NgTemplateOutlet, TranslatePipe],
})
export class LobbyNavigationComponent {
  private readonly injector = inject(Injector);
  private readonly lobbyHelperService = inject(LobbyHelperService);
  private readonly dialogService = inject(DialogService);
  private readonly lobbyHandlerService = inject(LobbyHandlerService);
  protected readonly lobbySearchService = inject(LobbySearchService);
  protected readonly authStateService = inject(AuthStateService);
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly lobby = input.required<Lobby>();
  readonly place = input.required<LobbyState>();
  readonly homeLabel = input('');
  /** The player has recommended games in this lobby. */
  readonly showRecommendedRoom = input(false);

  /**
   * Reading it before the view is drawn throws, and so it would if the template rendered no
   * `#search` element.
   */
  private readonly search = viewChild.required<ElementRef<HTMLElement>>('search');
  protected readonly favoritesRoom = favoritesRoom;
  /** Code of a room or key of a tag; null for the overview. A room chosen among those of a tag belongs to the tag. */
  protected readonly selected = computed(() => this.place().tag ?? this.place().roomCode);
  protected readonly favorites = computed(() =>
    this.lobbyHelperService.getLengthOfMyFavoriteGames(this.lobby().lobbyCasinoGames),
  );
  /**
   * Widgets never get a button. With an ordinary room A, a widget B and a recommended room C, the
   * bar shows A alone by default, and A and C once `showRecommendedRoom` is true.
   */
  protected readonly rooms = computed(() =>
    this.lobby().casinoRooms.filter(
      ({ isWidget, recommendedRoom }) =>
        !isWidget && (!recommendedRoom || this.showRecommendedRoom()),
    ),
  );
  /**
   * Only the bar is shortened. `openChooser` passes on the lobby's full list, so the makers can
   * still be chosen there on the desktop.
   */
  protected readonly tags = computed(() =>
    this.lobby().roomTags.filter(
      // The desktop shows the makers of the games below the bar.
      ({ roomTag }) => this.viewTypeService.isViewTypeMobile() || roomTag !== 'PROVIDERS',
    ),
  );

  /**
   * A hidden element cannot take the focus, so calling `focus` at once would do nothing. The
   * injector is passed along because this method runs outside the creation of the component, where
   * `afterNextRender` could not find one.
   */
  focusSearch(): void {
    // The bar was hidden during the search, and shows again with the next drawing.
    afterNextRender(() => this.search().nativeElement.focus(), { injector: this.injector });
  }

  /**
   * The dialog's code is loaded on demand; the import at the top is of a type only and must stay
   * so, or the code would join this bundle. The props are read once at opening, so later changes
   * of the place do not reach an open dialog.
   */
  protected async openChooser(): Promise<void> {
    const dialog = await this.dialogService.openDialog({
      component: import('./lobby-navigation-modal.component').then(
        (file) => file.LobbyNavigationModalComponent,
      ),
      componentProps: {
        homeLabel: this.homeLabel(),
        roomTags: this.lobby().roomTags,
        lobbyRooms: this.rooms(),
        selected: this.selected(),
      },
      cssClass: 'popup-modal',
    });
    // Without a choice `data` is undefined, neither branch runs and the place stays as it is. The
    // choice `home` becomes a room code of null.
    const { data } = await dialog.onDidDismiss<LobbyChoice>();
    if (data?.type === 'tag') this.selectTag(data.tag.roomTag);
    else if (data) this.selectRoom(data.type === 'room' ? data.lobbyRoom.code : null);
  }

  /** Without a room, the overview of the lobby. */
  protected selectRoom(roomCode: string | null): void {
    // Starting from `overview` instead of the current place drops a tag chosen earlier. Otherwise
    // `selected`, which looks at the tag first, would go on marking that tag.
    this.lobbyHandlerService.choose({ ...overview, roomCode });
  }

  /**
   * Likewise forgets the room chosen before, so the tag is shown as a whole.
   */
  protected selectTag(tag: string): void {
    this.lobbyHandlerService.choose({ ...overview, tag });
  }
}
