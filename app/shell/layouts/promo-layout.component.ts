import { Component, inject } from '@angular/core';
import { Router, RouterOutlet } from '@angular/router';
import { carryFocus } from '../../shared/focus/focus-guide';
import { FooterComponent } from '../../shared/footer/footer.component';
import { NavTopComponent } from '../nav-top/nav-top.component';
import { isWayBack } from '../page-stack/is-way-back';
import { PageStack } from '../page-stack/page-stack';
import { PageLayout } from './page-layout';
import { ReadingPlaceService } from './reading-place.service';

/** The frame of promotions and of the operator's content pages. */
@Component({
  selector: 'tq-promo-layout',
  templateUrl: './promo-layout.component.html',
  styleUrl: './desktop-frame.css',
  imports: [FooterComponent, PageStack, NavTopComponent, RouterOutlet],
})
export class PromoLayoutComponent extends PageLayout {
  private readonly router = inject(Router);
  private readonly readingPlaceService = inject(ReadingPlaceService);

  /** The desktop makes each of these pages anew, without the stack that keeps focus and place of all others. */
  protected enter(page: HTMLElement, content: HTMLElement): void {
    this.readingPlaceService.follow(page, content);
    carryFocus(undefined, page)(isWayBack(this.router));
  }
}
