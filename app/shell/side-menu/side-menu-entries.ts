import { isOn } from '../../platform/base/configuration/settings';
import { toUrlSegment } from '../../platform/base/page/url-segment';
import { hasContentSite } from '../../platform/content/content-site';
import { ToolbarItem } from '../../platform/start-up/toolbar-item';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { informationPath } from '../../shared/routes/information-path';

export interface MenuEntry {
  id: string;
  /** Key of a text. Captions that come from the operator have no key and are shown as they are. */
  caption: string;
  path: string;
}

export interface MenuCard {
  id: string;
  title: string;
  entries: MenuEntry[];
}

interface MenuReader {
  language: string;
  isMobile: boolean;
  /** The operator's blog among the slots of the toolbar. */
  promoBlog?: ToolbarItem;
}

export function sideMenuCards({ language, isMobile, promoBlog }: MenuReader): MenuCard[] {
  const information = (id: string, caption: string, key: string): MenuEntry[] =>
    hasContentSite() ? [{ id, caption, path: informationPath(key, language) }] : [];
  return [
    {
      id: 'results-title',
      title: 'header.results',
      entries: [
        ...(isMobile && isOn('showBettingShops') ? ticketChecks() : []),
        { id: 'results', caption: 'header.results', path: AppNavigationRoutes.RESULTS },
      ],
    },
    {
      id: 'results-info',
      title: 'global.info',
      entries: [
        ...information('promotions', 'promotions_title', 'promo-page'),
        ...information('help', 'header.submenu_help', 'help'),
        ...information('way-of-payin', 'menu.way_of_payin', 'wayOfPayin'),
        ...information('video-tutorials', 'menu.video_tutorials', 'videoTutorials'),
        ...(isOn('showBettingShops') ? [bettingShops()] : []),
        ...information('contact-us', 'contact_us', 'contact'),
        {
          id: 'games-description',
          caption: 'header.submenu_games_description',
          path: AppNavigationRoutes.GAMES_DESCRIPTION,
        },
        ...information('responsible-betting', 'footer.responsible_betting', 'responsibleBetting'),
        ...information(
          'terms-conditions',
          'l_registration.terms_conditions',
          'registrationGeneralConditions',
        ),
        ...information('game-rules', 'header.submenu_rules', 'gameRules'),
        ...(promoBlog ? information('promo-blog', ...blogOf(promoBlog)) : []),
        ...information('info-about-us', 'global.info', 'aboutUs'),
      ],
    },
  ];
}

const bettingShops = (): MenuEntry => ({
  id: 'bet-places',
  caption: 'footer.bet_places',
  path: AppNavigationRoutes.BET_PLACES,
});

const ticketChecks = (): MenuEntry[] => [
  {
    id: 'ticket-status',
    caption: 'swipe-menu.ticket_check',
    path: AppNavigationRoutes.TICKET_STATUS,
  },
  {
    id: 'ticket-express-check',
    caption: 'swipe-menu.ticket_express_check',
    path: AppNavigationRoutes.EXPRESS_TICKET_STATUS,
  },
];

/** Caption and key of its page. */
const blogOf = ({ caption }: ToolbarItem): [string, string] => [
  /promo/i.test(caption) ? 'Promo' : caption,
  toUrlSegment(caption.replace(/\s/g, '')),
];
