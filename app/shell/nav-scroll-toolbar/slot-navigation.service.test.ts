import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { LobbyHandlerService } from '../../casino/state/lobby-handler.service';
import { LiveHighlightedMatchesScrollService } from '../../live/state/live-highlighted-matches-scroll.service';
import { LiveOfferHelperService } from '../../live/state/live-offer-helper.service';
import { LiveRouteService } from '../../live/state/live-route.service';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { ToolbarItem } from '../../platform/start-up/toolbar-item';
import { ToolbarService } from '../../platform/start-up/toolbar.service';
import { OfferResetService } from '../../prematch/state/offer-reset.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { SlotNavigationService } from './slot-navigation.service';

const { LIVE_OFFER, OFFER } = AppNavigationRoutes;
const lobby = { type: 'LOBBY', url: 'locale/lobby-live' };
const offer = { type: 'DEFAULT', url: OFFER };
const live = { type: 'DEFAULT', url: LIVE_OFFER };
const promo = { type: 'PROMO_URL', url: 'locale/external-link/promo' };

/** What a tap sets off, in order. */
function choose(slot: Partial<ToolbarItem>, address: string, isDesktop: boolean): string[] {
  const steps: string[] = [];
  const spy = (...names: string[]) =>
    Object.fromEntries(
      names.map((name) => [
        name,
        (value?: string | boolean | object | null) =>
          void steps.push(typeof value === 'object' ? name : `${name} ${value ?? ''}`.trim()),
      ]),
    );
  TestBed.configureTestingModule({
    providers: [
      { provide: Router, useValue: { url: address } },
      { provide: NavController, useValue: spy('navigateForward') },
      { provide: ToolbarService, useValue: spy('processToolbarNavigation') },
      { provide: ViewTypeService, useValue: { isViewTypeDesktop: () => isDesktop } },
      { provide: OfferResetService, useValue: spy('resetOffer') },
      {
        provide: LiveOfferHelperService,
        useValue: spy('publishFavorites', 'publishSelectedSport'),
      },
      { provide: LiveRouteService, useValue: spy('publishSelectedRoute') },
      {
        provide: LiveHighlightedMatchesScrollService,
        useValue: spy('updateToggleSearchMode', 'updateScrollToTopLiveHighlightedMatches'),
      },
      { provide: LobbyHandlerService, useValue: spy('choose') },
    ],
  });
  TestBed.inject(SlotNavigationService).goToRoute(slot as ToolbarItem);
  return steps;
}

it.each<[string, Partial<ToolbarItem>, string, 'phone' | 'desktop', string[]]>([
  [
    'Live from elsewhere opens the overview',
    live,
    `/${OFFER}`,
    'desktop',
    [
      'resetOffer',
      'publishFavorites false',
      'publishSelectedRoute OVERVIEW',
      `navigateForward ${LIVE_OFFER}`,
    ],
  ],
  [
    'Live chosen again starts the live list afresh',
    live,
    `/${LIVE_OFFER}/football/S`,
    'phone',
    [
      'resetOffer',
      'updateToggleSearchMode false',
      'publishSelectedSport highlighted',
      'updateScrollToTopLiveHighlightedMatches true',
      `navigateForward ${LIVE_OFFER}`,
    ],
  ],
  [
    'Offer leaves the live section in order and keeps its own choices',
    offer,
    `/${LIVE_OFFER}`,
    'desktop',
    ['updateToggleSearchMode false', 'publishSelectedRoute OVERVIEW', `navigateForward ${OFFER}`],
  ],
  [
    'a lobby is entered at its overview',
    lobby,
    `/${OFFER}`,
    'phone',
    ['resetOffer', 'processToolbarNavigation'],
  ],
  ['a lobby chosen again shows its overview', lobby, '/locale/lobby-live?x=1', 'phone', ['choose']],
  [
    'another lobby of the same kind is left',
    lobby,
    '/locale/lobby-live;lobbyCode=LIVE_VIP',
    'phone',
    ['processToolbarNavigation'],
  ],
  [
    'a slot that leads nowhere is told so',
    { type: 'LOBBY', url: '' },
    '/locale/home',
    'phone',
    ['processToolbarNavigation'],
  ],
  [
    'a promotion opens its page',
    promo,
    '/locale/home',
    'phone',
    ['navigateForward locale/external-link/promo'],
  ],
])('%s', (_, slot, address, device, steps) => {
  expect(choose(slot, address, device === 'desktop')).toEqual(steps);
});
