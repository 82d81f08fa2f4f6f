import { Component } from '@angular/core';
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
export class LobbyGameLayoutComponent extends PageLayout {}
