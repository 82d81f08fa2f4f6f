import { afterNextRender, Component, DestroyRef, inject, Injector } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { IonMenu } from '@ionic/angular/ion-menu';
import { MenuController } from '@ionic/angular/menu-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { concatMap, filter } from 'rxjs';
import { ViewTypeService } from '../../platform/base/view-type.service';
import { FaceSwitchComponent } from '../../shared/face-switch/face-switch.component';
import { useMenuAnimation } from './side-menu-animation';
import { SideMenuComponent } from './side-menu.component';
import { SideMenuService } from './side-menu.service';

/** The menu in its frame, which lies over the pages and not inside them: they are silent meanwhile. */
@Component({
  selector: 'tq-side-menu-frame',
  templateUrl: './side-menu-frame.component.html',
  styleUrl: './side-menu-frame.component.css',
  imports: [FaceSwitchComponent, IonMenu, SideMenuComponent, TranslatePipe],
})
export class SideMenuFrameComponent {
  private readonly menuController = inject(MenuController);
  private readonly injector = inject(Injector);
  protected readonly sideMenuService = inject(SideMenuService);
  protected readonly viewTypeService = inject(ViewTypeService);

  private opener: Element | null = null;

  constructor() {
    useMenuAnimation();
    this.closeOnWayBack();
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      this.sideMenuService.isWanted
        .pipe(
          // The kit ignores what it is told while the menu is moving.
          concatMap((open) => this.move(open)),
          takeUntilDestroyed(destroyRef),
        )
        .subscribe();
    });
  }

  protected settleClosed(): void {
    // A finger that turned back has closed the menu without a word before.
    this.sideMenuService.isOpen.set(false);
    // Without motion the menu has gone before the page behind it is drawn as within reach.
    afterNextRender(() => this.returnFocus(), { injector: this.injector });
  }

  /** Whoever came by keyboard goes on where the menu was opened. */
  private returnFocus(): void {
    if (document.activeElement === document.body && this.opener instanceof HTMLElement) {
      this.opener.focus({ preventScroll: true });
    }
  }

  /** The page that the player goes back to would stand behind the menu. */
  private closeOnWayBack(): void {
    inject(Router)
      .events.pipe(
        filter(
          (event) => event instanceof NavigationStart && event.navigationTrigger === 'popstate',
        ),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.sideMenuService.close());
  }

  private async move(open: boolean): Promise<void> {
    // The kit takes the focus from the page even when there is nothing to move.
    if (open === this.sideMenuService.isOpen()) return;
    if (open) this.opener = document.activeElement;
    await this.menuController[open ? 'open' : 'close']('sideMenu');
  }
}
