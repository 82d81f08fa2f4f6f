import { Component, computed, DestroyRef, inject, input, OnInit, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { EMPTY, filter, map, merge } from 'rxjs';
import { readLeagueToken } from '../../../platform/offer/league-token';
import type { PrematchMatch } from '../../../platform/offer/offer-records';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import {
  BreadcrumbBarComponent,
  Crumb,
} from '../../../shared/breadcrumbs/breadcrumb-bar.component';
import { BreadcrumbsService } from '../../../shared/breadcrumbs/breadcrumbs.service';
import { takeOverClick } from '../../../shared/links/take-over-click';
import { OfferNavService } from '../../state/offer-nav.service';
import { OfferTreeService } from '../../state/offer-tree.service';
import { PrematchDisplayService } from '../../state/prematch-display.service';
import { SportTreeService } from '../../state/sport-tree.service';

/** Sport, league group and league of a page. A page of a sport has only the first of them. */
interface OfferPlace {
  sport?: string;
  sportName?: string;
  leagueGroupId?: string;
  leagueGroupName?: string;
  leagueId?: string;
  leagueName?: string;
}

/** The breadcrumbs of the prematch pages on the desktop. */
@Component({
  selector: 'tq-prematch-breadcrumbs',
  template: `<tq-breadcrumb-bar [crumbs]="crumbs()" />`,
  imports: [BreadcrumbBarComponent],
})
export class PrematchBreadcrumbsComponent implements OnInit {
  private readonly destroyRef = inject(DestroyRef);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly translateService = inject(TranslateService);
  private readonly translationsService = inject(TranslationsService);
  private readonly breadcrumbsService = inject(BreadcrumbsService);
  private readonly offerTreeService = inject(OfferTreeService);
  private readonly prematchDisplayService = inject(PrematchDisplayService);
  private readonly sportTreeService = inject(SportTreeService);

  /** Set on a match page: the match. */
  readonly esMatch = input<PrematchMatch>();
  /**
   * Takes the names from the listed matches, once there are any. The address holds them
   * only in a simplified form.
   */
  readonly getDataFromTree = input(false);

  /** A choice in the tree changes the address without a navigation, so the route does not know of it. */
  private readonly addressed = toSignal(
    merge(
      this.route.params,
      inject(OfferNavService).getReplacedPrematchRouteAsObs().pipe(map(readPath)),
    ).pipe(map(toPlace)),
    { initialValue: toPlace({}) },
  );
  private readonly latest = signal<OfferPlace>({});
  /**
   * The last matches may already have left the list. Without any, the names come from the address again.
   */
  private readonly place = computed(() =>
    this.prematchDisplayService.getMatchesForDisplay() ? this.latest() : this.addressed(),
  );
  protected readonly crumbs = computed((): Crumb[] => {
    const match = this.esMatch();
    const crumbs = this.describe(match ? this.placeOf(match) : this.place());
    return match ? [...crumbs, { label: `${match.home}\u00a0-\u00a0${match.away}` }] : crumbs;
  });

  ngOnInit(): void {
    const displayed = this.prematchDisplayService.getMatchesForDisplayAsObs().pipe(
      filter(({ length }) => length > 0),
      map(([first]) => this.placeOf(first)),
    );
    merge(this.route.params.pipe(map(toPlace)), this.getDataFromTree() ? displayed : EMPTY)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((place) => this.latest.set(place));
  }

  private placeOf(match: PrematchMatch): OfferPlace {
    const { sport, leagueGroupId, leagueId, leagueName, leagueGroupToken } = match;
    const { groupId, groupName } = readLeagueToken(leagueGroupToken);
    return {
      sport,
      leagueGroupId: String(leagueGroupId),
      leagueGroupName:
        groupId === '0' ? String(this.translateService.instant('header.extras')) : groupName,
      leagueId: String(leagueId),
      leagueName,
    };
  }

  private describe(place: OfferPlace): Crumb[] {
    const { breadcrumbsService, offerTreeService, sportTreeService } = this;
    const { sport = '', leagueGroupId = '', leagueId = '', leagueName = '' } = place;
    const sportName =
      this.translationsService.getSportName(sport) ?? capitalise(place.sportName ?? '');
    const groupName = capitalise(place.leagueGroupName ?? '');
    const crumbs = [
      {
        label: String(this.translateService.instant('header.main_menu_bets')),
        address: breadcrumbsService.generateOfferPageLinkBC(),
        open: (event: MouseEvent) => breadcrumbsService.openOfferPageFromBreadcrumbs(event),
      },
      this.crumb(sportName, breadcrumbsService.generateSportPageLinkBC(sport), () =>
        offerTreeService.publishSelectedSportFromBreadcrumbs(capitalise(sportName)),
      ),
      this.crumb(
        groupName,
        breadcrumbsService.generateLeagueGroupPageLinkBC(
          sportName,
          sport,
          groupName,
          leagueGroupId,
        ),
        () => {
          sportTreeService.clearChoice();
          // Groups of different sports can have the same name, and the match need not belong
          // to the selected sport.
          offerTreeService.updateSelectedSport(sport);
          offerTreeService.publishLeagueGroupFromBreadcrumbs(groupName);
        },
      ),
      this.crumb(
        leagueName,
        breadcrumbsService.generateLeaguePageLinkBC(
          sportName,
          sport,
          groupName,
          leagueGroupId,
          leagueId,
          leagueName,
        ),
        () => sportTreeService.clearChoice(),
      ),
    ];
    return crumbs.filter(({ label }) => label);
  }

  /** `announce` tells the trees beside the page what the player has chosen. */
  private crumb(label: string, address: string, announce: () => void): Crumb {
    return {
      label,
      address,
      open: (event) => {
        if (!takeOverClick(event)) return;
        void this.router.navigateByUrl(address);
        announce();
      },
    };
  }
}

/**
 * Reads the path of a sport, league group or league. The path of each begins with
 * that of the one above it.
 */
function readPath(path: string): OfferPlace {
  const [, , sportName, sport, leagueGroupName, leagueGroupId, leagueName, leagueId] =
    path.split('/');
  return { sportName, sport, leagueGroupName, leagueGroupId, leagueName, leagueId };
}

/** Match pages have other paths. They do not need this, because they pass their match. */
function toPlace(path: OfferPlace): OfferPlace {
  const leagueName = capitalise(path.leagueName?.replaceAll('-', ' ') ?? '');
  return { ...path, sport: path.sport?.toUpperCase(), leagueName };
}

function capitalise(name: string): string {
  return name.charAt(0).toUpperCase() + name.slice(1);
}
