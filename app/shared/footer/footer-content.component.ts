import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { companyName } from '../../platform/base/configuration/company-name';
import {
  isOn,
  isTrue,
  listOf,
  settingOf,
  textOf,
} from '../../platform/base/configuration/settings';
import { hasContentSite } from '../../platform/content/content-site';
import { LanguagesComponent } from '../languages/languages.component';
import { AppNavigationRoutes } from '../routes/app-navigation-routes';
import { informationPath } from '../routes/information-path';
import { TimeClockComponent } from '../time-clock/time-clock.component';
import { cardSecurityMarks, paymentMarks, socialNetworks } from './footer-marks';

/** Help, links, payment marks and settings at the foot of the desktop pages. */
@Component({
  selector: 'tq-footer-content',
  templateUrl: './footer-content.component.html',
  styleUrl: './footer-content.component.css',
  imports: [LanguagesComponent, NgTemplateOutlet, RouterLink, TimeClockComponent, TranslatePipe],
})
export class FooterContentComponent {
  private readonly language = inject(TranslateService).currentLang;

  private readonly takesCards =
    !!textOf('allSecure.paymentJsScript') || isTrue('OVIX_ENABLE_PAYTEN');

  protected readonly company = companyName();
  protected readonly textOf = textOf;
  protected readonly listOf = listOf;
  protected readonly settingOf = settingOf;
  protected readonly socialNetworks = socialNetworks.flatMap(({ setting, ...network }) => {
    const address = textOf(setting);
    return address ? [{ ...network, address }] : [];
  });
  protected readonly paymentMarks = paymentMarks.filter(
    ({ token, setting }) =>
      textOf('payingMethodToken').includes(token) || (setting && isTrue(setting)),
  );
  protected readonly cardSecurityMarks = this.takesCards ? cardSecurityMarks : [];

  protected readonly paths = computed(() => {
    const information = (caption: string, key: string) =>
      hasContentSite()
        ? [{ caption, path: `/${informationPath(key, this.language() ?? '')}` }]
        : [];
    const shops = { caption: 'betshop_locations', path: `/${AppNavigationRoutes.BET_PLACES}` };
    const responsibleBetting = information('footer.responsible_betting', 'responsible-betting');
    return {
      responsibleBetting: responsibleBetting.at(0)?.path,
      company: [
        ...(isOn('showBettingShops') ? [shops] : []),
        ...information('contact_us', 'contact'),
        ...information('footer.career', 'career'),
        ...information('footer.about_us', 'about-us'),
      ],
      links: [
        ...information('promo.heading_title', 'promo-page'),
        ...information('header.submenu_help', 'help'),
        ...information('menu.way_of_payin', 'way-of-payin'),
        ...information('menu.video_tutorials', 'video-tutorials'),
        ...responsibleBetting,
        ...information('registration.terms_conditions', 'registration-general-conditions'),
        ...information('header.submenu_rules', 'game-rules'),
        { caption: 'header.games_description', path: `/${AppNavigationRoutes.GAMES_DESCRIPTION}` },
      ],
    };
  });

  /** Where page and footer scroll together, the page that a link opens would otherwise show its end. */
  protected scrollToTop(): void {
    document.getElementById('content')?.scrollTo(0, 0);
  }
}
