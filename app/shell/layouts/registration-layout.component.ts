import { Location } from '@angular/common';
import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { FooterComponent } from '../../shared/footer/footer.component';
import { NavTopComponent } from '../nav-top/nav-top.component';
import { hasNavigationAnimations } from '../navigation-animations';
import { PageStack } from '../page-stack/page-stack';
import { PageLayout } from './page-layout';

/** The frame of the registration. */
@Component({
  selector: 'tq-registration-layout',
  templateUrl: './registration-layout.component.html',
  styleUrl: './desktop-frame.css',
  imports: [FooterComponent, PageStack, NavTopComponent],
})
export class RegistrationLayoutComponent extends PageLayout {
  protected override readonly animated =
    hasNavigationAnimations() && this.viewTypeService.isViewTypeMobile();

  constructor() {
    super();
    this.hideUntranslatedAddress();
  }

  private hideUntranslatedAddress(): void {
    if (!inject(Router).url.includes('locale')) return;
    inject(Location).replaceState(`/${inject(LocaleStateService).getLocale()}`);
  }
}
