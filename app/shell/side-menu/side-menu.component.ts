import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { LobbyService } from '../../platform/casino/lobby.service';
import { ToolbarItem } from '../../platform/start-up/toolbar-item';
import { ToolbarService } from '../../platform/start-up/toolbar.service';
import { LanguagesComponent } from '../../shared/languages/languages.component';
import { UtilsService } from '../../shared/platform-checks/utils.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { SlotViewService } from '../nav-scroll-toolbar/slot-view.service';
import { StackToolbarComponent } from '../stack-toolbar/stack-toolbar.component';
import { sideMenuCards } from './side-menu-entries';
import { SideMenuService } from './side-menu.service';

/** What stands in the side menu: ways to everything that the toolbar has no room for. */
@Component({
  selector: 'tq-side-menu',
  templateUrl: './side-menu.component.html',
  styleUrl: './side-menu.component.css',
  imports: [LanguagesComponent, RouterLink, StackToolbarComponent, TranslatePipe],
})
export class SideMenuComponent {
  private readonly sideMenuService = inject(SideMenuService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly slotViewService = inject(SlotViewService);
  private readonly toolbarService = inject(ToolbarService);
  private readonly translateService = inject(TranslateService);
  private readonly language = this.translateService.currentLang;
  private readonly toolbarItems = toSignal(this.toolbarService.getToolbarConfiguration());
  private readonly configuredTiles = toSignal(this.toolbarService.getToolbarStackConfiguration());
  private readonly captions = this.translateService.translate(['offer.title.bet', 'header.live']);

  protected readonly lobbyInfoMap = toSignal(inject(LobbyService).getILobbiesInfo());
  protected readonly toolbarStackConfig = computed(() => {
    const lobbies = this.lobbyInfoMap();
    return [
      ...this.defaultToolbarStackConfig(),
      ...(this.configuredTiles() ?? []).map((tile) => this.slotViewService.withPath(tile, lobbies)),
    ];
  });

  protected readonly homePath = computed(() => {
    this.language();
    return `/${AppNavigationRoutes.LANDING_HOME_PAGE}`;
  });
  protected readonly cards = computed(() =>
    sideMenuCards({
      language: this.language() ?? '',
      isMobile: this.viewTypeService.isViewTypeMobile(),
      promoBlog: this.toolbarItems()?.find(({ type }) => type === 'PROMO_URL'),
    }),
  );
  protected readonly version = inject(UtilsService).getClientVersion().value;

  protected closeMenu(): void {
    this.sideMenuService.close();
  }

  private defaultToolbarStackConfig(): ToolbarItem[] {
    const captions = this.captions() as Record<string, string>;
    return [
      {
        type: 'BETTING_PREMATCH',
        caption: captions['offer.title.bet'],
        iconId: 'icon-offer',
        url: AppNavigationRoutes.OFFER,
        params: null,
      },
      {
        type: 'BETTING_LIVE',
        caption: captions['header.live'],
        iconId: 'icon-live',
        url: AppNavigationRoutes.LIVE_OFFER,
        params: null,
      },
    ];
  }
}
