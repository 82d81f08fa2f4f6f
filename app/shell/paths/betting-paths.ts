import { Routes } from '@angular/router';
import { PageData } from './page-data';
import { page, PageGroup, PagePath } from './path-entries';

const prematchMatch = 'offer/:sport/:sportId/:league/:leagueId/special/:matchHomeAway/:matchId';

const oddsPage = (place: PagePath, group: PageGroup, data: Partial<PageData>) =>
  page(place, group, { ...data, showsOdds: true });

export const offerPaths: Routes = [
  oddsPage('OFFER', 'OfferHighlightedModule', { origin: 'OFFER', title: 'offer' }),
  oddsPage('OFFER_SPORT', 'OfferModule', { origin: 'OFFER', title: 'offer' }),
  oddsPage({ path: prematchMatch }, 'PrematchSpecialPageModule', {
    origin: 'OFFER_PREMATCH_SPECIAL',
    title: 'offer/match',
  }),
  oddsPage({ path: `${prematchMatch}/:useMatchCode` }, 'PrematchSpecialPageModule', {
    origin: 'OFFER_PREMATCH_SPECIAL_MATCH_CODE',
    title: 'offer/match',
  }),
  oddsPage('OFFER_GROUP', 'OfferModule', {
    origin: 'OFFER_LEAGUE_GROUP',
    title: 'offer/league-group',
  }),
  oddsPage('OFFER_LEAGUE', 'LeagueOfferPageModule', {
    origin: 'OFFER_LEAGUE',
    title: 'offer/league',
  }),
  oddsPage('BONUS_OFFER', 'BonusTipOfferPageModule', {
    origin: 'BONUS',
    title: 'offer/bonus-offer',
  }),
  oddsPage('TOP_OFFER', 'TopOfferPageModule', { origin: 'TOP', title: 'offer/bonus-offer' }),
  oddsPage('NEXT_OFFER', 'LastMinutePageModule', {
    origin: 'LAST_MINUTE',
    title: 'offer/last-minute',
  }),
];

const livePage = (place: PagePath, group: PageGroup, data: Partial<PageData>) =>
  oddsPage(place, group, { ...data, template: 'LIVE_OFFER' });

/** The lists of running matches. */
const liveList = (place: PagePath, data: Partial<PageData>) =>
  livePage(place, 'LiveOfferViewModule', { ...data, sharesPage: true });

export const livePaths: Routes = [
  liveList('LIVE_OFFER', { origin: 'LIVE-OFFER', title: 'live-offer' }),
  livePage('LIVE_UPCOMING', 'LiveUpcomingPageModule', {
    origin: 'UPCOMING',
    title: 'live-offer/live-upcoming',
  }),
  liveList('LIVE_FAVORITES', { origin: 'FAVORITES', title: 'live-favorites' }),
  livePage('LIVE_SPECIAL_EMPTY', 'LiveMatchSpecialPageModule', {
    origin: 'SPECIAL',
    title: 'live-special',
    // This page shows the last match again, and takes over the address of that match.
    sharesPage: true,
  }),
  liveList('LIVE', {
    origin: 'LIVE-OFFER',
    title: 'live-offer/sport',
    analyticsPageNameData: { sportName: 'sportName', sportId: 'sport' },
  }),
  livePage('OFFER_LIVE_SPECIAL', 'LiveMatchSpecialPageModule', {
    title: 'live-offer/match',
    analyticsPageNameData: {
      sportName: 'sport',
      sportId: 'sportId',
      leagueName: 'league',
      matchHomeAway: 'matchHomeAway',
    },
  }),
  livePage('LIVE_MULTIVIEW', 'LiveMultiviewPageModule', {
    origin: 'MULTIVIEW',
    title: 'live-multiview',
  }),
];

export const resultsPaths: Routes = [
  page('RESULTS', 'ResultsPageModule', { origin: 'RESULTS', title: 'results' }),
];
