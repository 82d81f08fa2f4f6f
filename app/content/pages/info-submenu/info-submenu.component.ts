import { Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { isOn } from '../../../platform/base/configuration/settings';
import { hasContentSite } from '../../../platform/content/content-site';
import { ToolbarService } from '../../../platform/start-up/toolbar.service';
import { HorizontalScrollDirective } from '../../../shared/scrolling/horizontal-scroll.directive';

interface Tab {
  /** Key of the page that the tab opens. */
  key: string;
  /** Title of the page that marks the tab. */
  mark: string;
  label?: string;
}

const tab = (key: string, mark: string, label = mark): Tab => ({ key, mark, label });

const shops = tab('bet-places', 'bet-places', 'footer.bet_places');
const games = tab('games-descriptions', 'games-descriptions', 'header.submenu_games_description');
const promotions = tab('promoPage', 'promotions_title');
const others = [
  tab('help', 'header.submenu_help'),
  tab('wayOfPayin', 'menu.way_of_payin'),
  tab('video-tutorials', 'menu.video_tutorials'),
  shops,
  tab('contact', 'footer.contact'),
  games,
  tab('responsibleBetting', 'footer.responsible_betting'),
  tab('registrationGeneralConditions', 'l_registration.terms_conditions'),
  tab('gameRules', 'header.submenu_rules'),
  tab('aboutUs', 'footer.about_us'),
  tab('jackpot', 'jackpot.header'),
];

/** The strip that leads from one information page to the next on the phone. */
@Component({
  selector: 'tq-info-submenu',
  templateUrl: './info-submenu.component.html',
  styleUrl: './info-submenu.component.css',
  imports: [HorizontalScrollDirective, TranslatePipe],
})
export class InfoSubmenuComponent {
  private readonly slots = toSignal(inject(ToolbarService).getToolbarConfiguration());

  /** Title of the open page. */
  readonly page = input<string>();
  readonly selectedPageOutput = output<string>();

  /** The operator's blog has a tab while the toolbar has an entry for it. */
  protected readonly tabs = computed(() => {
    const blog = this.slots()?.find(({ type }) => type === 'PROMO_URL');
    const tabs = [promotions, ...(blog ? [tab(blog.type, blog.caption)] : []), ...others];
    return tabs.filter((one) => {
      if (one === shops) return isOn('showBettingShops');
      return one === games || hasContentSite();
    });
  });

  protected isOpen({ key, mark }: Tab): boolean {
    return mark === this.page() || (key === 'PROMO_URL' && !this.page());
  }
}
