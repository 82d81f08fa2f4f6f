import { inject, Service } from '@angular/core';
import { of } from 'rxjs';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { ToolbarService } from '../../platform/start-up/toolbar.service';
import { whenFirstScreenStands } from '../../shared/after-first-screen';
import { beginsOnStartPage } from '../start-address';
import { ToolbarHandlerService } from './toolbar-handler.service';
import { toolbarRoutes } from './toolbar-routes';

/** Keeps toolbar, side menu and landing tiles in the player's language and form. */
@Service()
export class BootstrapToolbarService {
  private readonly toolbarService = inject(ToolbarService);
  private readonly toolbarHandlerService = inject(ToolbarHandlerService);
  private readonly viewTypeService = inject(ViewTypeService);

  init(): void {
    this.toolbarHandlerService.init();
  }

  reload(language: string): void {
    const viewType = this.viewTypeService.getViewTypeValue();
    this.toolbarService.init(toolbarRoutes());
    this.toolbarService.pollResponsiveToolbarConfig(language, viewType, {
      casinoEnabled: true,
      navMenuConfigEnabled: false,
      sideMenuConfigEnabled: true,
    });
    const tilesAreNeeded = beginsOnStartPage() ? of(true) : whenFirstScreenStands();
    tilesAreNeeded.subscribe(() =>
      this.toolbarService.pollLandingHomeConfigWithResourceId(viewType),
    );
  }
}
