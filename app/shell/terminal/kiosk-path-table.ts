import { Route, Routes } from '@angular/router';
import { livePaths, offerPaths, resultsPaths } from '../paths/betting-paths';
import { promoPaths } from '../paths/full-path-table';
import { framed } from '../paths/path-entries';

const inKiosk = (paths: Routes): Routes =>
  paths.map((route) => ({ ...route, path: `kiosk/${route.path}` }));

/** The paths of a betting-shop terminal: the same pages in frames without header and footer. */
export const kioskPathTable = (): Routes => [
  framed(offerFrame, [
    // The lists of the offer's first page read their sports only from an address of the offer.
    { path: 'kiosk', pathMatch: 'full', redirectTo: 'kiosk/offer' },
    ...inKiosk(offerPaths),
  ]),
  framed(liveFrame, inKiosk(livePaths)),
  framed(promoFrame, inKiosk(promoPaths)),
  framed(resultsFrame, inKiosk(resultsPaths)),
  { path: '**', redirectTo: 'locale/kiosk' },
];

const offerFrame: Route['loadComponent'] = () =>
  import('./iframe-offer-layout.component').then((file) => file.IframeOfferLayoutComponent);
const liveFrame: Route['loadComponent'] = () =>
  import('./iframe-live-offer-layout.component').then(
    (file) => file.IframeLiveOfferLayoutComponent,
  );
const promoFrame: Route['loadComponent'] = () =>
  import('./iframe-promo-layout.component').then((file) => file.IframePromoLayoutComponent);
const resultsFrame: Route['loadComponent'] = () =>
  import('./iframe-results-layout.component').then((file) => file.IframeResultsLayoutComponent);
