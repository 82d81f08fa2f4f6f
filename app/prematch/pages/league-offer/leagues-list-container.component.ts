import {
  afterNextRender,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  OnInit,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { switchMap } from 'rxjs';
import { readLeagueToken } from '../../../platform/offer/league-token';
import { LeagueFlagComponent } from '../../../shared/league-flag/league-flag.component';
import { SportWithFlagComponent } from '../../../shared/league-flag/sport-with-flag.component';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { NoResultsComponent } from '../../../shared/offer/no-results.component';
import { OfferNavService } from '../../../shared/offer/offer-nav.service';
import { whenNumbersAreOld } from '../../../shared/offer/when-numbers-are-old';
import { HighlightType } from '../../state/highlight-type';
import { LeagueList } from '../../state/league-list';
import type { OfferNode } from '../../state/offer-node';
import type { OfferAddress } from '../../state/offer-place';
import { OfferPlaceService } from '../../state/offer-place.service';
import { PromotedLeaguesService } from '../../state/promoted-leagues.service';
import { BackRowComponent } from '../offer-page/back-row.component';
import { PhoneLeagueRowComponent } from '../phone-tree/phone-league-row.component';
import { PrematchTopComponent } from './prematch-top.component';

/**
 * The league in the address, in a list with the others of its group. Several leagues can be open at once.
 */
@Component({
  selector: 'tq-leagues-list-container',
  templateUrl: './leagues-list-container.component.html',
  styleUrl: './leagues-list-container.component.css',
  imports: [
    BackRowComponent,
    LeagueFlagComponent,
    NoResultsComponent,
    NotLoadedComponent,
    PhoneLeagueRowComponent,
    PrematchTopComponent,
    SportWithFlagComponent,
    TranslatePipe,
  ],
})
export class LeaguesListContainerComponent implements OnInit {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly offerNavService = inject(OfferNavService);
  private readonly offerPlaceService = inject(OfferPlaceService);
  private readonly promotedLeaguesService = inject(PromotedLeaguesService);

  /** The address of the page. */
  readonly address = input.required<OfferAddress>();

  protected readonly leagues = new LeagueList(
    this.address,
    () => !this.element.closest('.ion-page-hidden'),
  );
  protected readonly componentType = computed(() =>
    this.leagues.hasManySports() ? HighlightType.BPGS_FOR_MULTIPLE_SPORTS : undefined,
  );

  /** The group of the listed leagues. Its flag stands beside its name. */
  protected readonly groupToken = computed(() => {
    const { type, words } = this.address();
    if (type !== 'promo') {
      return this.leagues.namedGroups() ?? this.leagues.getLeagues()[0]?.imgUrl ?? '';
    }
    const group = this.promotedLeaguesService.findPromoGroup(words.groupId ?? '');
    return group ? `#${group.name}#${group.id}#${group.imgUrl}` : '';
  });
  protected readonly groupName = computed(() => readLeagueToken(this.groupToken()).groupName);

  constructor() {
    whenNumbersAreOld()
      .pipe(
        switchMap(() => this.leagues.renewNumbers()),
        takeUntilDestroyed(),
      )
      .subscribe();
    effect(() => {
      const address = this.address();
      untracked(() => this.leagues.open(address));
    });
    effect(() => {
      // Most leagues are in view already, and the page must not move under the player's finger.
      if (this.leagues.list.get()) this.scrollToSelectedLeague({ onlyFromBelow: true });
    });
  }

  ngOnInit(): void {
    this.leagues.list.load();
    if (this.address().type === 'promo') this.promotedLeaguesService.loadPromoGroups();
  }

  protected toggleLeague(league: OfferNode): void {
    const isOpen = this.leagues.toggle(league);
    this.nameOpenLeagues();
    if (isOpen) this.scrollToSelectedLeague();
  }

  protected getSportPage(): string {
    return this.offerNavService.getPrematchSportRoute(this.address().words.sport ?? '');
  }

  /** Puts the open leagues into the address. So a reload and a shared link show them again. */
  private nameOpenLeagues(): void {
    const selected = this.leagues.selectedLeague();
    // The address of a page without an open league stays as it is, and so does one that names all listed leagues.
    if (!selected?.expanded || this.leagues.namedGroups() !== undefined) return;
    const { id: leagueId, name: leagueName, url, imgUrl } = selected;
    const { words: former, type } = this.address();
    const sport = url || (former.sport ?? '');
    // A league in a promo group is found by the promo group, not by its own league group.
    const { groupId, groupName } = type === 'promo' ? former : readLeagueToken(imgUrl);
    const open = this.leagues.getLeagues().filter(({ expanded }) => expanded);
    const place = { sport, groups: [], leagues: open.map(({ id }) => Number(id)) };
    const words = { sport, groupId, groupName, leagueId, leagueName };
    this.offerNavService.replacePrematchRoute(this.offerPlaceService.getRoute(words, place, type));
  }

  /** At once, because a quick player would press the odd of another match while the list still moves. */
  private scrollToSelectedLeague({ onlyFromBelow = false } = {}): void {
    const scroll = () => {
      // Empty when the group in the address has left the offer.
      const id = CSS.escape(this.leagues.selectedLeagueId());
      const league = this.element.querySelector(`[id="${id}"]`);
      if (!league || (onlyFromBelow && league.getBoundingClientRect().top < (2 / 3) * innerHeight))
        return;
      league.scrollIntoView();
    };
    afterNextRender(scroll, { injector: this.injector });
  }
}
