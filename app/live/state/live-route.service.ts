import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { StateValue } from '../../platform/base/state/state-value';
import { LiveSportTreeService } from './live-sport-tree.service';
import { LiveUpcomingSportTreeService } from './live-upcoming-sport-tree.service';

export type LiveOfferRoute =
  'OVERVIEW' | 'MULTIVIEW' | 'EVENTVIEW' | 'SPECIAL' | 'UPCOMING' | 'FAVORITES';

const routesWithSportTree: LiveOfferRoute[] = ['MULTIVIEW', 'EVENTVIEW', 'SPECIAL'];

/** Which page of the live section is open; the parts around the page follow it. */
@Service()
export class LiveRouteService {
  private readonly liveSportTreeService = inject(LiveSportTreeService);
  private readonly liveUpcomingSportTreeService = inject(LiveUpcomingSportTreeService);
  private readonly selectedRoute = new StateValue<LiveOfferRoute>('OVERVIEW');
  private readonly showTimeOfferFilter = new StateValue(false);

  getSelectedRoute(): LiveOfferRoute {
    return this.selectedRoute.get();
  }

  publishSelectedRoute(route: LiveOfferRoute): void {
    const upcoming = route === 'UPCOMING';
    this.liveSportTreeService.publishShowLiveSportMultiviewTree(
      routesWithSportTree.includes(route),
    );
    this.liveUpcomingSportTreeService.publishShowUpcomingSportTree(upcoming);
    this.showTimeOfferFilter.publish(upcoming);
    this.selectedRoute.publish(route);
  }

  getShowTimeOfferFilterAsObs(): Observable<boolean> {
    return this.showTimeOfferFilter.changes;
  }

  isMultiviewActive(): boolean {
    return this.selectedRoute.get() === 'MULTIVIEW';
  }
}
