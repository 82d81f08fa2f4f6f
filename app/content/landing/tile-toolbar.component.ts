import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { timer } from 'rxjs';
import { ParameterStore } from '../../platform/base/configuration/parameter-store';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { LobbyService } from '../../platform/casino/lobby.service';
import { ImageService } from '../../platform/content/image.service';
import { ToolbarItem } from '../../platform/start-up/toolbar-item';
import { ToolbarService } from '../../platform/start-up/toolbar.service';
import { takeOverClick } from '../../shared/links/take-over-click';
import { cssUrl } from '../../shared/markup/css-url';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { displaySlot } from '../../shared/slots/display-slot';
import { slotAddress } from '../../shared/slots/slot-address';

const emptyPlaces = (count: number): null[] => Array<null>(count).fill(null);

/** Shown on the phone when the operator has configured no tiles. */
const defaultTiles = (): ToolbarItem[] => [
  {
    type: 'DEFAULT',
    caption: 'offer.title.bet',
    iconId: 'icon-offer',
    url: AppNavigationRoutes.OFFER,
    params: null,
  },
  {
    type: 'DEFAULT',
    caption: 'header.live',
    iconId: 'icon-live',
    url: AppNavigationRoutes.LIVE_OFFER,
    params: null,
  },
];

/**
 * The tiles that lead from the start page into the areas of the client. The phone shows all of them, the
 * desktop those between two places of the operator's list.
 */
@Component({
  selector: 'tq-tile-toolbar',
  templateUrl: './tile-toolbar.component.html',
  styleUrl: './tile-toolbar.component.css',
  imports: [TranslatePipe],
})
export class TileToolbarComponent {
  private readonly toolbarService = inject(ToolbarService);
  private readonly imageService = inject(ImageService);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly viewTypeService = inject(ViewTypeService);

  readonly fromSlot = input(0);
  readonly toSlot = input(0);

  private readonly lobbies = toSignal(inject(LobbyService).getILobbiesInfo());
  private readonly configured = toSignal(this.toolbarService.getLandingPageConfiguration());
  protected readonly isDesktop = computed(() => this.viewTypeService.isViewTypeDesktop());

  /** After this time without an answer, the phone shows its own tiles. */
  private readonly isLate = toSignal(timer(2000));

  /** An empty place stands for a tile that is not known yet. */
  protected readonly tiles = computed((): (ToolbarItem | null)[] => {
    const tiles = this.configured();
    if (!this.isDesktop()) return tiles ?? (this.isLate() === undefined ? emptyPlaces(9) : []);
    if (!tiles) return emptyPlaces(3);
    return tiles
      .slice(this.fromSlot(), this.toSlot())
      .map((tile) => (tile.type === 'LOBBY' && !this.lobbies() ? null : tile))
      .filter((tile) => !tile || this.isOffered(tile));
  });
  protected readonly defaultTiles = computed(() =>
    this.isDesktop() || this.tiles().length > 0 ? [] : defaultTiles(),
  );

  protected address(tile: ToolbarItem): string {
    const path = this.toolbarService.generatePageNavigationRoute(tile, this.lobbies());
    return slotAddress(path, this.localeStateService.getLocale());
  }

  protected picture({ imageId = '' }: ToolbarItem): string {
    return cssUrl(this.imageService.getImageForResourceId(imageId));
  }

  /** The phone uses the picture as a mask, so that the icon has the colours of the theme. */
  protected icon(tile: ToolbarItem): string {
    return `${this.picture(tile)} center / contain no-repeat`;
  }

  protected open(event: MouseEvent, tile: ToolbarItem): void {
    if (!takeOverClick(event)) return;
    this.toolbarService.processLandingPageNavigation(tile, this.lobbies());
  }

  private isOffered(tile: ToolbarItem): boolean {
    return displaySlot(tile, {
      lobbies: this.lobbies() ?? new Map<string, never>(),
      tournamentIds: ParameterStore.getTournamentIds(),
      isIosApplication: false,
    });
  }
}
