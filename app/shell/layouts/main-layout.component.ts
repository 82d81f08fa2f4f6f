import { Component } from '@angular/core';
import { NavTopComponent } from '../nav-top/nav-top.component';
import { PageStack } from '../page-stack/page-stack';
import { PageLayout } from './page-layout';

/** The frame of the ticket when it is a page of its own. */
@Component({
  selector: 'tq-main-layout',
  templateUrl: './single-column-layout.html',
  styleUrl: './desktop-frame.css',
  imports: [PageStack, NavTopComponent],
})
export class MainLayoutComponent extends PageLayout {}
