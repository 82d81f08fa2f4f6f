import { toUrlSegment } from '../../platform/base/page/url-segment';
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
  const info = (key: string) => informationPath(key, language);
  return [
    {
      id: 'results-title',
      title: 'header.results',
      entries: [
        ...(isMobile ? ticketChecks() : []),
        { id: 'results', caption: 'header.results', path: AppNavigationRoutes.RESULTS },
      ],
    },
    {
      id: 'results-info',
      title: 'global.info',
      entries: [
        { id: 'promotions', caption: 'promotions_title', path: info('promo-page') },
        { id: 'help', caption: 'header.submenu_help', path: info('help') },
        { id: 'way-of-payin', caption: 'menu.way_of_payin', path: info('wayOfPayin') },
        { id: 'video-tutorials', caption: 'menu.video_tutorials', path: info('videoTutorials') },
        { id: 'bet-places', caption: 'footer.bet_places', path: AppNavigationRoutes.BET_PLACES },
        { id: 'contact-us', caption: 'contact_us', path: info('contact') },
        {
          id: 'games-description',
          caption: 'header.submenu_games_description',
          path: AppNavigationRoutes.GAMES_DESCRIPTION,
        },
        {
          id: 'responsible-betting',
          caption: 'footer.responsible_betting',
          path: info('responsibleBetting'),
        },
        {
          id: 'terms-conditions',
          caption: 'l_registration.terms_conditions',
          path: info('registrationGeneralConditions'),
        },
        { id: 'game-rules', caption: 'header.submenu_rules', path: info('gameRules') },
        ...(promoBlog ? [promoBlogEntry(promoBlog, info)] : []),
        { id: 'info-about-us', caption: 'global.info', path: info('aboutUs') },
      ],
    },
  ];
}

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

const promoBlogEntry = ({ caption }: ToolbarItem, info: (key: string) => string): MenuEntry => ({
  id: 'promo-blog',
  caption: /promo/i.test(caption) ? 'Promo' : caption,
  path: info(toUrlSegment(caption.replace(/\s/g, ''))),
});
