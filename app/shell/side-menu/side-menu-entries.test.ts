import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { fillPath } from '../../platform/base/page/url-segment';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { sideMenuCards } from './side-menu-entries';

const slot = (caption: string) => ({ type: 'PROMO_URL', caption, iconId: '', params: null });

const informationPage = (link: string) => fillPath(AppNavigationRoutes.EXTERNAL_LINK, { link });

const entries = (...reader: Parameters<typeof sideMenuCards>) =>
  sideMenuCards(...reader).flatMap((card) => card.entries);

describe('the entries of the side menu', () => {
  beforeEach(() => (GlobalConfig.properties.contentSiteUrl = 'https://content.example'));
  afterEach(() => {
    delete GlobalConfig.properties.contentSiteUrl;
    GlobalConfig.icParams = {};
  });

  it.each([
    { isMobile: true, results: ['ticket-status', 'ticket-express-check', 'results'] },
    { isMobile: true, showBettingShops: 'false', results: ['results'] },
    { isMobile: false, results: ['results'] },
  ])('lead to $results (phone: $isMobile, shops: $showBettingShops)', (given) => {
    const { isMobile, results, ...settings } = given;
    GlobalConfig.icParams = settings;
    const [card] = sideMenuCards({ language: 'sr', isMobile });

    expect(card.entries.map(({ id }) => id)).toEqual(results);
  });

  it.each([
    { id: 'way-of-payin', language: 'sr', word: 'nacin-uplate' },
    { id: 'way-of-payin', language: 'en', word: 'way-of-payin' },
    { id: 'promotions', language: 'sr', word: 'promocije' },
  ])('lead to "$word" in "$language"', ({ id, language, word }) => {
    expect(entries({ language, isMobile: true }).find((entry) => entry.id === id)?.path).toBe(
      informationPage(word),
    );
  });

  it.each([
    { caption: 'PROMO novosti', shown: 'Promo', word: 'promonovosti' },
    { caption: 'Novosti', shown: 'Novosti', word: 'novosti' },
  ])('name the blog "$caption" "$shown"', ({ caption, shown, word }) => {
    const blog = entries({ language: 'sr', isMobile: true, promoBlog: slot(caption) }).find(
      ({ id }) => id === 'promo-blog',
    );

    expect(blog).toEqual({ id: 'promo-blog', caption: shown, path: informationPage(word) });
  });
});
