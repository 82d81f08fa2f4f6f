import { Component } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { FooterComponent } from '../../shared/footer/footer.component';
import { NavTopComponent } from '../nav-top/nav-top.component';
import { PageStack } from '../page-stack/page-stack';
import { PageLayout } from './page-layout';

/** The frame of promotions and of the operator's content pages. */
@Component({
  selector: 'tq-promo-layout',
  templateUrl: './promo-layout.component.html',
  styleUrl: './desktop-frame.css',
  imports: [FooterComponent, PageStack, NavTopComponent, RouterOutlet],
})
export class PromoLayoutComponent extends PageLayout {}
