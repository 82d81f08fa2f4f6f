import { Component } from '@angular/core';
import { NavTopComponent } from '../nav-top/nav-top.component';
import { PageStack } from '../page-stack/page-stack';
import { PageLayout } from './page-layout';

/** The frame of tournaments. These pages bring their own footer. */
@Component({
  selector: 'tq-tournament-layout',
  templateUrl: './single-column-layout.html',
  styleUrl: './desktop-frame.css',
  imports: [PageStack, NavTopComponent],
})
export class TournamentLayoutComponent extends PageLayout {}
