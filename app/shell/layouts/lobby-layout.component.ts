import { Component, computed, inject, linkedSignal } from '@angular/core';
import { LobbyBannerComponent } from '../../casino/banner/lobby-banner.component';
import { textOf } from '../../platform/base/configuration/settings';
import { firstScreenStands } from '../../shared/after-first-screen';
import { FooterComponent } from '../../shared/footer/footer.component';
import { NavTopComponent } from '../nav-top/nav-top.component';
import { PageStack } from '../page-stack/page-stack';
import { ShownPageService } from '../shown-page/shown-page.service';
import { LayoutStateService } from './layout-state.service';
import { PageLayout } from './page-layout';

/** The frame of the casino lobbies. */
@Component({
  selector: 'tq-lobby-layout',
  templateUrl: './lobby-layout.component.html',
  styleUrls: ['./desktop-frame.css', './lobby-layout.component.css'],
  imports: [FooterComponent, LobbyBannerComponent, PageStack, NavTopComponent],
})
export class LobbyLayoutComponent extends PageLayout {
  private readonly layoutStateService = inject(LayoutStateService);
  private readonly shownPageService = inject(ShownPageService);
  /** When the operator has configured stories, they replace the banner. */
  private readonly hasStories = Boolean(textOf('storifyMeUrl'));

  protected readonly firstScreenStands = firstScreenStands;
  protected readonly showsBanner = computed(
    () =>
      !this.hasStories &&
      !this.layoutStateService.showLobbyGame.get() &&
      !this.layoutStateService.hideLobbyBanner.get(),
  );
  /** The kind of lobby whose banners are shown: the one that the player is in, or was in last. */
  protected readonly implementationName = linkedSignal<string | undefined, string>({
    source: () => this.shownPageService.page().implementationName,
    computation: (name, former) => name ?? former?.value ?? '',
  });
}
