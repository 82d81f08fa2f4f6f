import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import {
  NavigationCancel,
  NavigationCancellationCode,
  NavigationError,
  NavigationSkipped,
  NavigationStart,
  Router,
  RoutesRecognized,
} from '@angular/router';
import { filter, Observable, Subject } from 'rxjs';
import { StateValue } from '../../platform/base/state/state-value';
import { OfferNavService } from '../../shared/offer/offer-nav.service';
import { OfferAddress, OfferPlace, PathWords, readOfferAddress, toQuery } from './offer-place';

/** How the client has come to an address. */
export interface Visit {
  address: string;
  isMatch: boolean;
  /** "choice" after a choice in a tree or list, and when the open page has changed its address itself. */
  by: 'link' | 'history' | 'choice';
}

/**
 * The place in the offer to which the address leads. It is known from the tap on, before the page of the
 * address has opened. Lists, marks and names follow it; nothing else keeps a choice of the player.
 */
@Service()
export class OfferPlaceService {
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly offerNavService = inject(OfferNavService);

  private readonly front = new StateValue<OfferAddress | undefined>(undefined);
  private readonly list = new StateValue<OfferAddress | undefined>(undefined);
  private readonly visits = new Subject<Visit>();

  constructor() {
    const { finalUrl, extractedUrl } = this.router.currentNavigation() ?? {};
    const coming = (finalUrl ?? extractedUrl)?.toString();
    this.take({ address: coming ?? this.location.path(), by: 'link' });
    this.router.events.subscribe((event) => {
      const address = this.location.path();
      const asked = this.router.currentNavigation()?.extras.info === 'choice' ? 'choice' : 'link';
      if (event instanceof NavigationStart) {
        const by = event.navigationTrigger === 'imperative' ? asked : 'history';
        this.take({ address: event.url, by });
      } else if (event instanceof RoutesRecognized && event.urlAfterRedirects !== event.url) {
        this.take({ address: event.urlAfterRedirects, by: asked });
      } else if (event instanceof NavigationSkipped) this.take({ address, by: asked });
      else if (hasFailed(event)) this.take({ address, by: 'history' });
    });
    this.offerNavService
      .getReplacedPrematchRouteAsObs()
      // The address of a page that is about to open counts already.
      .pipe(filter(() => !this.router.currentNavigation()))
      .subscribe((address) => this.take({ address, by: 'choice' }));
  }

  /** Undefined outside the offer. */
  getAddress(): OfferAddress | undefined {
    return this.front.get();
  }

  getAddressAsObs(): Observable<OfferAddress | undefined> {
    return this.front.changes;
  }

  /** The address of the newest list. It stays while a match or another part of the client covers that list. */
  getListAddress(): OfferAddress | undefined {
    return this.list.get();
  }

  getListAddressAsObs(): Observable<OfferAddress | undefined> {
    return this.list.changes;
  }

  getVisits(): Observable<Visit> {
    return this.visits.asObservable();
  }

  /** The address of a list. Its path has these words, and its query the rest of the place. */
  getRoute(words: PathWords, place: OfferPlace, type?: OfferAddress['type']): string {
    const { offerNavService: nav } = this;
    const { sport = '', groupName = '', groupId, leagueName = '', leagueId } = words;
    let path = nav.getPrematchSportRoute(sport);
    if (leagueId) {
      path = nav.getPrematchLeagueRoute(sport, groupName, groupId ?? '', leagueName, leagueId);
    } else if (groupId) path = nav.getPrematchLeagueGroupRoute(sport, groupId, groupName);
    const query = toQuery(place, words) || (type && `type=${type}`);
    return `/${path}${query ? `?${query}` : ''}`;
  }

  private take({ address, by }: Omit<Visit, 'isMatch'>): void {
    const found = readOfferAddress(address, this.offerNavService.getStartRoute());
    const isSame = (known?: OfferAddress) => JSON.stringify(known) === JSON.stringify(found);
    if (!isSame(this.front.get())) this.front.publish(found);
    if (found && found.page !== 'match' && !isSame(this.list.get())) this.list.publish(found);
    this.visits.next({ address, by, isMatch: found?.page === 'match' });
  }
}

/** The client stays on its page, or goes back to it. */
function hasFailed(event: unknown): boolean {
  if (event instanceof NavigationError) return true;
  const { Redirect, SupersededByNewNavigation } = NavigationCancellationCode;
  return (
    event instanceof NavigationCancel &&
    event.code !== Redirect &&
    event.code !== SupersededByNewNavigation
  );
}
