import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { GameplayService } from '../../platform/casino/gameplay.service';
import { HomeBannerComponent } from '../../shared/banners/home-banner.component';
import { FooterComponent } from '../../shared/footer/footer.component';
import { NavTopComponent } from '../nav-top/nav-top.component';
import { PageStack } from '../page-stack/page-stack';
import { PageLayout } from './page-layout';

/** The frame of a casino game. */
@Component({
  selector: 'tq-lobby-game-layout',
  templateUrl: './lobby-game-layout.component.html',
  styleUrls: ['./desktop-frame.css', './lobby-game-layout.component.css'],
  imports: [FooterComponent, HomeBannerComponent, PageStack, NavTopComponent],
})
export class LobbyGameLayoutComponent extends PageLayout {
  /** Of the game that runs. */
  protected readonly provider = toSignal(
    inject(GameplayService)
      .navigateObservable()
      .pipe(map(({ state }) => state?.provider)),
  );
}
