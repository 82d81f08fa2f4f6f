import { Component, inject, input, output } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { Observable, tap } from 'rxjs';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { Loaded } from '../../../shared/loaded';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { filterOrLanguageChanges } from '../../../shared/offer/filter-or-language-changes';
import { whenNumbersAreOld } from '../../../shared/offer/when-numbers-are-old';
import { OfferChoiceService } from '../../state/offer-choice.service';
import type { OfferNode } from '../../state/offer-node';
import { OfferTreeService } from '../../state/offer-tree.service';
import { PhoneLeagueRowComponent } from '../phone-tree/phone-league-row.component';
import { LeagueRowComponent } from './league-row.component';

/** The leagues of an open league group. */
@Component({
  selector: 'tq-league-tree',
  template: `
    @if (level.hasFailed()) {
      <tq-not-loaded (tryAgain)="level.load()" />
    }
    @if (viewTypeService.isViewTypeDesktop()) {
      <!-- Deferred so that the phone does without these rows. -->
      @defer (on immediate) {
        @for (league of leagueGroup().children; track league.id) {
          <tq-league-row
            class="tree-row--league"
            [league]="league"
            [selected]="offerChoiceService.isLeagueChosen(league)"
            (choose)="offerChoiceService.chooseLeague(league)"
          />
        }
      }
    } @else {
      @for (league of leagueGroup().children; track league.id) {
        <tq-phone-league-row
          class="below"
          [league]="league"
          (choose)="offerChoiceService.chooseLeague(league)"
        />
      }
    }
  `,
  styles: `
    .below {
      padding-left: 32px;
    }
  `,
  imports: [LeagueRowComponent, NotLoadedComponent, PhoneLeagueRowComponent],
})
export class LeagueTreeComponent {
  private readonly offerTreeService = inject(OfferTreeService);
  protected readonly offerChoiceService = inject(OfferChoiceService);
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly sport = input.required<OfferNode>();
  readonly leagueGroup = input.required<OfferNode>();
  /** Emits when the leagues have come, and when they have not been loaded. */
  readonly told = output();

  protected readonly level = new Loaded(
    () => this.loadLeagues(),
    toObservable(this.leagueGroup),
    filterOrLanguageChanges(),
  );

  constructor() {
    whenNumbersAreOld()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.level.renew());
  }

  private loadLeagues(): Observable<void> {
    const tell = () => this.told.emit();
    return this.offerTreeService
      .loadChildren(this.leagueGroup(), this.sport())
      .pipe(tap({ next: tell, error: tell }));
  }
}
