import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { takeOverClick } from '../links/take-over-click';
import { AppNavigationRoutes } from '../routes/app-navigation-routes';

/**
 * Targets of the breadcrumb bars in all areas. Methods with "LinkBC" return the address for the link
 * itself, which new tabs and search engines use. Methods with "FromBreadcrumbs" open it inside the
 * client after a plain tap.
 */
@Service()
export class BreadcrumbsService {
  private readonly router = inject(Router);
  private readonly origin = `${location.origin}/`;

  generateHomePageLinkBC(): string {
    return this.origin + AppNavigationRoutes.LANDING_HOME_PAGE;
  }

  openHomePageFromBreadcrumbs(event: MouseEvent): void {
    this.open(event, AppNavigationRoutes.HOME);
  }

  generateOfferPageLinkBC(): string {
    return this.origin + AppNavigationRoutes.OFFER;
  }

  openOfferPageFromBreadcrumbs(event: MouseEvent): void {
    this.open(event, AppNavigationRoutes.OFFER);
  }

  generateLiveOfferPageLinkBC(): string {
    return this.origin + AppNavigationRoutes.LIVE_OFFER;
  }

  openLiveOfferPageFromBreadcrumbs(event: MouseEvent): void {
    this.open(event, AppNavigationRoutes.LIVE_OFFER);
  }

  generateTournamentsPageLinkBC(): string {
    return this.origin + AppNavigationRoutes.TOURNAMENTS;
  }

  openTournamentsPageFromBreadcrumbs(event: MouseEvent): void {
    this.open(event, AppNavigationRoutes.TOURNAMENTS);
  }

  open(event: MouseEvent, path: string): void {
    if (takeOverClick(event)) void this.router.navigateByUrl(path);
  }
}
