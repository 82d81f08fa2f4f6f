import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { combineLatest, skip, Subscription } from 'rxjs';
import { BetPickService } from '../../../platform/offer/bet-pick.service';
import { ViewTypeService } from '../../../platform/start-up/view-type.service';
import { PageHeaderComponent } from '../../../shared/page-base/page-header.component';
import { SharedPageModule } from '../../../shared/page-base/shared-page-module';
import { PrematchOfferSearchService } from '../../state/prematch-offer-search.service';
import { MatchRequest, PrematchSpecialService } from '../../state/prematch-special.service';
import { PrematchSpecialContainerComponent } from './prematch-special-container.component';
import { PrematchSpecialInfoComponent } from './info/prematch-special-info.component';

/** Everything that can be played on one match. */
@Component({
  selector: 'tq-prematch-special-page',
  templateUrl: './prematch-special-page.component.html',
  imports: [
    ...SharedPageModule,
    PageHeaderComponent,
    PrematchSpecialContainerComponent,
    PrematchSpecialInfoComponent,
  ],
})
export class PrematchSpecialPageComponent {
  private readonly betPickService = inject(BetPickService);
  private readonly prematchOfferSearchService = inject(PrematchOfferSearchService);
  protected readonly prematchSpecialService = inject(PrematchSpecialService);
  protected readonly viewTypeService = inject(ViewTypeService);

  private readonly request = readRequest(inject(ActivatedRoute));
  private reloads?: Subscription;

  protected readonly hasMatch = computed(
    () => this.prematchSpecialService.getPrematch() !== undefined,
  );

  ionViewWillEnter(): void {
    this.prematchSpecialService.loadData(this.request);
    this.prematchOfferSearchService.updateShowSearchResult(false);
    // The match need not wait for the first definitions; later ones may come in another language.
    this.reloads = combineLatest([
      this.betPickService.isBetPickDataReady,
      this.betPickService.getLiveTopSubject,
    ])
      .pipe(skip(1))
      .subscribe(() => this.prematchSpecialService.loadData(this.request));
  }

  ionViewWillLeave(): void {
    this.reloads?.unsubscribe();
    this.prematchSpecialService.leave(this.request);
  }
}

function readRequest({ snapshot: { params } }: ActivatedRoute): MatchRequest {
  return {
    matchId: Number(params['matchId']),
    useMatchCode: params['useMatchCode'] as string | undefined,
  };
}
