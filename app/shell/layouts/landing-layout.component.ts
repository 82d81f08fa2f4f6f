import { Component } from '@angular/core';
import { NavTopComponent } from '../nav-top/nav-top.component';
import { PageStack } from '../page-stack/page-stack';
import { PageLayout } from './page-layout';

/** The frame of the start pages. On the desktop these pages bring their own footer. */
@Component({
  selector: 'tq-landing-layout',
  templateUrl: './single-column-layout.html',
  styleUrl: './desktop-frame.css',
  imports: [PageStack, NavTopComponent],
})
export class LandingLayoutComponent extends PageLayout {}
