import { afterNextRender, Component, DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { IonMenu } from '@ionic/angular/ion-menu';
import { MenuController } from '@ionic/angular/menu-controller';
import { Platform } from '@ionic/angular/platform';
import { TranslatePipe } from '@ngx-translate/core';
import { concatMap, filter } from 'rxjs';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { LiveChatOperatorComponent } from '../../shared/chat/live-chat-operator.component';
import { FaceSwitchComponent } from '../../shared/face-switch/face-switch.component';
import { currentOpener, goOnFrom } from '../../shared/focus/focus-guide';
import { useMenuAnimation } from './side-menu-animation';
import { SideMenuComponent } from './side-menu.component';
import { SideMenuService } from './side-menu.service';

/** Just below the kit's own step, which closes the menu when it stands open. */
const backKeyPriority = 98;

/**
 * The side menu in its frame. It lies over the pages, not inside them, because the pages are switched off
 * for keyboard and screen reader while it is open.
 */
@Component({
  selector: 'tq-side-menu-frame',
  templateUrl: './side-menu-frame.component.html',
  styleUrl: './side-menu-frame.component.css',
  imports: [
    FaceSwitchComponent,
    IonMenu,
    LiveChatOperatorComponent,
    SideMenuComponent,
    TranslatePipe,
  ],
})
export class SideMenuFrameComponent {
  private readonly menuController = inject(MenuController);
  protected readonly sideMenuService = inject(SideMenuService);
  protected readonly viewTypeService = inject(ViewTypeService);

  private opener: Element[] = [];
  protected isOpening = false;
  private isToClose = false;

  constructor() {
    useMenuAnimation();
    this.closeOnWayBack();
    this.closeOnBackKey();
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      this.sideMenuService.isWanted
        .pipe(
          // The kit ignores a request to open or close while the menu is moving, so each request
          // waits for the one before.
          concatMap((open) => this.move(open)),
          takeUntilDestroyed(destroyRef),
        )
        .subscribe();
    });
  }

  protected settleOpen(): void {
    this.isOpening = false;
    this.sideMenuService.isOpen.set(true);
    if (this.isToClose) this.sideMenuService.close();
    this.isToClose = false;
  }

  protected settleClosed(): void {
    this.isOpening = false;
    this.isToClose = false;
    // Swiping the menu half open and back closes it without any other event.
    this.sideMenuService.isOpen.set(false);
    goOnFrom(this.opener);
    // The page with this button may go, and must not be held.
    this.opener = [];
  }

  /** Closes the menu when the player goes back: otherwise it would cover the page that he returns to. */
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

  /**
   * While the menu slides open, the kit neither closes it nor counts it as open, so Android's Back key would leave
   * the page behind it. The menu closes as soon as it can.
   */
  private closeOnBackKey(): void {
    inject(Platform).backButton.subscribeWithPriority(backKeyPriority, (goOn) => {
      if (this.isOpening) this.isToClose = true;
      else goOn();
    });
  }

  private async move(open: boolean): Promise<void> {
    // The kit takes the focus from the page even when the menu does not move.
    if (open === this.sideMenuService.isOpen()) return;
    if (open) this.opener = currentOpener();
    await this.menuController[open ? 'open' : 'close']('sideMenu');
  }
}
