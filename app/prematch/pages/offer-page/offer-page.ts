import { computed, DestroyRef, Directive, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, NavigationEnd, Router } from '@angular/router';
import { filter, map, merge } from 'rxjs';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { ListRenewalService } from '../../../shared/offer/list-renewal.service';
import { OfferNavService } from '../../../shared/offer/offer-nav.service';
import { readOfferAddress } from '../../state/offer-place';
import { OfferTreeService } from '../../state/offer-tree.service';
import { ListPageService } from './list-page.service';

/**
 * Base class of the offer pages. Several of them can be alive in the page stack at once. Each page provides a
 * `ListRenewalService` for its lists.
 */
@Directive()
export abstract class OfferPage {
  private readonly router = inject(Router);
  private readonly offerNavService = inject(OfferNavService);
  private readonly listPageService = inject(ListPageService);
  private readonly listRenewalService = inject(ListRenewalService, { self: true });
  protected readonly offerTreeService = inject(OfferTreeService);
  protected readonly viewTypeService = inject(ViewTypeService);

  /** The page stays open when the router keeps its route and changes only the address. */
  private openRoute?: ActivatedRoute;
  private readonly route = signal(this.router.url);
  /** The address of this page. It stays while another page covers this one. */
  protected readonly address = computed(() =>
    readOfferAddress(this.route(), this.offerNavService.getStartRoute()),
  );

  constructor() {
    inject(DestroyRef).onDestroy(() => this.listPageService.leave(this));
    merge(
      this.offerNavService.getReplacedPrematchRouteAsObs(),
      this.router.events.pipe(
        filter((event) => event instanceof NavigationEnd),
        map(() => this.router.url),
      ),
    )
      .pipe(
        filter(() => this.hasList() && this.openRoute === findOpenRoute(this.router)),
        takeUntilDestroyed(),
      )
      .subscribe((route) => this.route.set(route));
  }

  ionViewWillEnter(): void {
    this.route.set(this.router.url);
    this.openRoute = findOpenRoute(this.router);
    this.listPageService.take(this);
    this.listRenewalService.enter();
    this.offerTreeService.loadSports();
  }

  ionViewWillLeave(): void {
    this.listRenewalService.leave();
  }

  /** Whether this page draws the listed matches. */
  protected hasList(): boolean {
    return this.listPageService.isTakenBy(this);
  }
}

function findOpenRoute({ routerState }: Router): ActivatedRoute {
  let route = routerState.root;
  while (route.firstChild) route = route.firstChild;
  return route;
}
