import { computed, inject, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { UserInfoService } from '../../platform/account/user-info.service';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { ParameterStore } from '../../platform/base/configuration/parameter-store';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { LobbyInfoMap } from '../../platform/casino/lobby-info';
import { ImageService } from '../../platform/content/image.service';
import { ToolbarItem } from '../../platform/start-up/toolbar-item';
import { ToolbarService } from '../../platform/start-up/toolbar.service';
import { firstScreenStands } from '../../shared/after-first-screen';
import { cssUrl } from '../../shared/markup/css-url';
import { PlatformService } from '../../shared/platform-checks/platform.service';
import { isStartScreen } from '../../shared/routes/start-screens';
import { displaySlot } from '../../shared/slots/display-slot';
import { slotAddress } from '../../shared/slots/slot-address';
import { findStartPage } from '../home-page/start-page';
import { ShownPage, ShownPageService } from '../shown-page/shown-page.service';
import { checkIfSelected } from './toolbar-slots';

/** How a slot looks, both in the navigation and on the tiles of the side menu. */
@Service()
export class SlotViewService {
  private readonly authStateService = inject(AuthStateService);
  private readonly imageService = inject(ImageService);
  private readonly shownPageService = inject(ShownPageService);
  private readonly toolbarService = inject(ToolbarService);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly player = toSignal(inject(UserInfoService).getUserInfoSubs());
  private readonly isIosApplication = inject(PlatformService).isIosApplication();

  /** The page whose slot is marked. Home, login and registration have none, so there it is the player's start page. */
  readonly markedPage = computed((): ShownPage => {
    const page = this.shownPageService.page();
    if (!isStartScreen(page)) return page;
    // After a login in another tab, his start page comes with his record, later than the session.
    this.player();
    const isPlayer = this.authStateService.isAuthenticated() && !this.isIosApplication;
    const { path } = findStartPage(isPlayer ? GlobalConfig.homePageConfig : undefined);
    return { address: `/${path}` };
  });

  displaySlot(slot: ToolbarItem, lobbies: LobbyInfoMap | undefined): boolean {
    return displaySlot(slot, {
      lobbies,
      tournamentIds: ParameterStore.getTournamentIds(),
      isIosApplication: this.isIosApplication,
    });
  }

  /** Most slots come from the operator without a path; the client then works it out. */
  withPath(slot: ToolbarItem, lobbies: LobbyInfoMap | undefined): ToolbarItem {
    const url = slot.url || this.toolbarService.generatePageNavigationRoute(slot, lobbies);
    return { ...slot, url };
  }

  /** `slots` are all that stand beside the slot. */
  checkIfSelected(slot: ToolbarItem, slots: ToolbarItem[]): boolean {
    return checkIfSelected(slot, slots, this.markedPage());
  }

  address({ url = '' }: ToolbarItem): string {
    return slotAddress(url, this.localeStateService.getLocale());
  }

  /**
   * The CSS mask with the picture of a slot. Until the first odds stand it hides the icon, so that the odds
   * are loaded before the pictures.
   */
  icon({ iconId }: ToolbarItem): string {
    if (!firstScreenStands()) return 'linear-gradient(transparent, transparent)';
    const picture = cssUrl(this.imageService.getImageForResourceId(iconId));
    return `${picture} center / contain no-repeat`;
  }
}
