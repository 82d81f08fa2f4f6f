import { afterNextRender, Component, DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonMenu } from '@ionic/angular/ion-menu';
import { MenuController } from '@ionic/angular/menu-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { concatMap, distinctUntilChanged, skipWhile } from 'rxjs';
import { ViewTypeService } from '../../platform/start-up/view-type.service';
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
  protected readonly sideMenuService = inject(SideMenuService);
  protected readonly viewTypeService = inject(ViewTypeService);

  private opener: Element | null = null;

  constructor() {
    useMenuAnimation();
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      this.sideMenuService.isWanted
        .pipe(
          skipWhile((open) => !open),
          distinctUntilChanged(),
          // The kit ignores what it is told while the menu is moving.
          concatMap((open) => (open ? this.open() : this.menuController.close('sideMenu'))),
          takeUntilDestroyed(destroyRef),
        )
        .subscribe();
    });
  }

  /** Whoever came by keyboard goes on where the menu was opened. */
  protected giveFocusBack(): void {
    if (document.activeElement === document.body && this.opener instanceof HTMLElement) {
      this.opener.focus({ preventScroll: true });
    }
  }

  private open(): Promise<boolean> {
    this.opener = document.activeElement;
    return this.menuController.open('sideMenu');
  }
}
