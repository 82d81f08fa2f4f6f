import { Location } from '@angular/common';
import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { skip } from 'rxjs';
import { afterFirstScreen } from '../../shared/after-first-screen';
import { FooterComponent } from '../../shared/footer/footer.component';
import { MatchSearchesToken } from '../../shared/search/match-searches';
import { MatchSearchesService } from '../match-searches.service';
import { NavTopComponent } from '../nav-top/nav-top.component';
import { PageStack } from '../page-stack/page-stack';
import { fetchBettingPagesAhead } from '../paths/page-groups';
import { OfferColumnsComponent } from './offer-columns.component';
import { PageLayout } from './page-layout';

/** The frame of the prematch offer and of the ticket checks. */
@Component({
  selector: 'tq-offer-layout',
  templateUrl: './offer-layout.component.html',
  styleUrl: './desktop-frame.css',
  imports: [FooterComponent, NavTopComponent, OfferColumnsComponent, PageStack],
  providers: [{ provide: MatchSearchesToken, useExisting: MatchSearchesService }],
})
export class OfferLayoutComponent extends PageLayout {
  private readonly location = inject(Location);
  private readonly router = inject(Router);

  constructor() {
    super();
    afterFirstScreen(() => void fetchBettingPagesAhead());
    this.viewTypeService
      .getViewTypeAsObservable()
      .pipe(skip(1), takeUntilDestroyed())
      .subscribe(() => this.openRewrittenAddress());
  }

  /**
   * A turned tablet draws its page again. A choice may have changed the address without a navigation, so
   * the router must follow that address first.
   */
  private openRewrittenAddress(): void {
    const address = this.location.path();
    if (address !== this.router.url) void this.router.navigateByUrl(address, { replaceUrl: true });
  }
}
