import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { companyName } from '../../platform/base/configuration/company-name';
import { isOn, listOf, settingOf, textOf } from '../../platform/base/configuration/settings';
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

  private readonly takesCards = !!textOf('allSecure.paymentJsScript') || isOn('OVIX_ENABLE_PAYTEN');

  protected readonly company = companyName();
  protected readonly textOf = textOf;
  protected readonly listOf = listOf;
  protected readonly settingOf = settingOf;
  protected readonly socialNetworks = socialNetworks.flatMap(({ setting, ...network }) => {
    const address = textOf(setting);
    return address ? [{ ...network, address }] : [];
  });
  protected readonly paymentMarks = paymentMarks.filter(({ token }) =>
    textOf('payingMethodToken').includes(token),
  );
  protected readonly cardSecurityMarks = this.takesCards ? cardSecurityMarks : [];

  protected readonly paths = computed(() => {
    const info = (key: string) => `/${informationPath(key, this.language() ?? '')}`;
    return {
      betPlaces: `/${AppNavigationRoutes.BET_PLACES}`,
      responsibleBetting: info('responsible-betting'),
      company: [
        { caption: 'contact_us', path: info('contact') },
        { caption: 'footer.career', path: info('career') },
        { caption: 'footer.about_us', path: info('about-us') },
      ],
      links: [
        { caption: 'promo.heading_title', path: info('promo-page') },
        { caption: 'header.submenu_help', path: info('help') },
        { caption: 'menu.way_of_payin', path: info('way-of-payin') },
        { caption: 'menu.video_tutorials', path: info('video-tutorials') },
        { caption: 'footer.responsible_betting', path: info('responsible-betting') },
        { caption: 'registration.terms_conditions', path: info('registration-general-conditions') },
        { caption: 'header.submenu_rules', path: info('game-rules') },
        { caption: 'header.games_description', path: `/${AppNavigationRoutes.GAMES_DESCRIPTION}` },
      ],
    };
  });

  /** Where page and footer scroll together, the page that a link opens would otherwise show its end. */
  protected scrollToTop(): void {
    document.getElementById('content')?.scrollTo(0, 0);
  }
}
