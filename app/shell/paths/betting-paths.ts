import { Routes } from '@angular/router';
import { PageData } from './page-data';
import { page, PageGroup } from './path-entries';

const prematchMatch = 'offer/:sport/:sportId/:league/:leagueId/special/:matchHomeAway/:matchId';
const leagueGroup = 'offer/:sportName/:sport/:leagueGroupName/:leagueGroupId';

const oddsPage = (path: string, group: PageGroup, data: Partial<PageData>) =>
  page(path, group, { ...data, showsOdds: true });

export const offerPaths: Routes = [
  oddsPage('offer', 'OfferHighlightedModule', { origin: 'OFFER', title: 'offer' }),
  oddsPage('offer/:sportName/:sport', 'OfferModule', { origin: 'OFFER', title: 'offer' }),
  oddsPage(prematchMatch, 'PrematchSpecialPageModule', {
    origin: 'OFFER_PREMATCH_SPECIAL',
    title: 'offer/match',
  }),
  oddsPage(`${prematchMatch}/:useMatchCode`, 'PrematchSpecialPageModule', {
    origin: 'OFFER_PREMATCH_SPECIAL_MATCH_CODE',
    title: 'offer/match',
  }),
  oddsPage(leagueGroup, 'OfferModule', {
    origin: 'OFFER_LEAGUE_GROUP',
    title: 'offer/league-group',
  }),
  oddsPage(`${leagueGroup}/:leagueName/:leagueId`, 'LeagueOfferPageModule', {
    origin: 'OFFER_LEAGUE',
    title: 'offer/league',
  }),
  oddsPage('offer/bonus-offer', 'BonusTipOfferPageModule', {
    origin: 'BONUS',
    title: 'offer/bonus-offer',
  }),
  oddsPage('offer/top-offer', 'TopOfferPageModule', { origin: 'TOP', title: 'offer/bonus-offer' }),
  oddsPage('offer/next-offer', 'LastMinutePageModule', {
    origin: 'LAST_MINUTE',
    title: 'offer/last-minute',
  }),
];

const livePage = (path: string, group: PageGroup, data: Partial<PageData>) =>
  page(path, group, { ...data, template: 'LIVE_OFFER' });

export const livePaths: Routes = [
  livePage('live-offer', 'LiveOfferViewModule', { origin: 'LIVE-OFFER', title: 'live-offer' }),
  livePage('live-offer/live-upcoming', 'LiveUpcomingPageModule', {
    origin: 'UPCOMING',
    title: 'live-offer/live-upcoming',
  }),
  livePage('live-favorites', 'LiveOfferViewModule', {
    origin: 'FAVORITES',
    title: 'live-favorites',
  }),
  livePage('live-special', 'LiveMatchSpecialPageModule', {
    origin: 'SPECIAL',
    title: 'live-special',
  }),
  livePage('live-offer/:sportName/:sport', 'LiveOfferViewModule', {
    origin: 'LIVE-OFFER',
    title: 'live-offer/sport',
    analyticsPageNameData: { sportName: 'sportName', sportId: 'sport' },
  }),
  livePage(
    'live-offer/:sport/:sportId/special/:matchHomeAway/:matchCode',
    'LiveMatchSpecialPageModule',
    {
      title: 'live-offer/match',
      analyticsPageNameData: {
        sportName: 'sport',
        sportId: 'sportId',
        leagueName: 'league',
        matchHomeAway: 'matchHomeAway',
      },
    },
  ),
  livePage('live-multiview', 'LiveMultiviewPageModule', { title: 'live-multiview' }),
];

export const resultsPaths: Routes = [
  page('results', 'ResultsPageModule', { origin: 'RESULTS', title: 'results' }),
];
