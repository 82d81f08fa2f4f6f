import { Component } from '@angular/core';
import { FooterComponent } from '../../shared/footer/footer.component';
import { NavTopComponent } from '../nav-top/nav-top.component';
import { PageStack } from '../page-stack/page-stack';
import { PageLayout } from './page-layout';

/** The frame of a casino game. */
@Component({
  selector: 'tq-lobby-game-layout',
  templateUrl: './lobby-game-layout.component.html',
  styleUrl: './desktop-frame.css',
  imports: [FooterComponent, PageStack, NavTopComponent],
})
export class LobbyGameLayoutComponent extends PageLayout {}
