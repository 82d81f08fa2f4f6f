import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { GlobalConfig } from '../../platform/start-up/global-config';
import { ToolbarService } from '../../platform/start-up/toolbar.service';
import { ViewTypeService } from '../../platform/start-up/view-type.service';
import { AppVersion } from '../../shared/platform-checks/app-version';
import { PlatformService } from '../../shared/platform-checks/platform.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { sideMenuCards } from './side-menu-entries';
import { SideMenuService } from './side-menu.service';

/** What stands in the side menu: ways to everything that the toolbar has no room for. */
@Component({
  selector: 'tq-side-menu',
  templateUrl: './side-menu.component.html',
  styleUrl: './side-menu.component.css',
  imports: [RouterLink, TranslatePipe],
})
export class SideMenuComponent {
  private readonly sideMenuService = inject(SideMenuService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly language = inject(TranslateService).currentLang;
  private readonly toolbarItems = toSignal(inject(ToolbarService).getToolbarConfiguration());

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
  protected readonly version = inject(PlatformService).isPlatformBrowser()
    ? GlobalConfig.properties.version
    : AppVersion;

  protected closeMenu(): void {
    this.sideMenuService.close();
  }
}
