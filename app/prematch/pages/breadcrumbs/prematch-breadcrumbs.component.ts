import { Component, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { translate } from '@ngx-translate/core';
import { readLeagueToken } from '../../../platform/offer/league-token';
import type { PrematchMatch } from '../../../platform/offer/offer-records';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import {
  BreadcrumbBarComponent,
  Crumb,
} from '../../../shared/breadcrumbs/breadcrumb-bar.component';
import { BreadcrumbsService } from '../../../shared/breadcrumbs/breadcrumbs.service';
import { takeOverClick } from '../../../shared/links/take-over-click';
import { toLeagueName } from '../../state/league-name';
import type { PathWords } from '../../state/offer-place';
import { OfferPlaceService } from '../../state/offer-place.service';
import { PrematchDisplayService } from '../../state/prematch-display.service';

/** The breadcrumbs of the prematch pages on the desktop. */
@Component({
  selector: 'tq-prematch-breadcrumbs',
  template: `
    <!-- The bar has the operator's text for its address, so another address gets another bar. -->
    @for (address of [address()]; track address) {
      <tq-breadcrumb-bar [crumbs]="crumbs()" />
    }
  `,
  imports: [BreadcrumbBarComponent],
})
export class PrematchBreadcrumbsComponent {
  private readonly router = inject(Router);
  private readonly translationsService = inject(TranslationsService);
  private readonly breadcrumbsService = inject(BreadcrumbsService);
  private readonly offerPlaceService = inject(OfferPlaceService);
  private readonly prematchDisplayService = inject(PrematchDisplayService);
  private readonly start = translate('header.main_menu_bets');
  private readonly extras = translate('header.extras');

  /** Set on a match page: the match. */
  readonly esMatch = input<PrematchMatch>();
  /** Set on the page of a list: the words of its address. */
  readonly words = input<PathWords>({});

  /** The address has the names only in a simplified form, so they are read from a match when there is one. */
  private readonly match = computed(
    () =>
      this.esMatch() ??
      this.prematchDisplayService
        .getMatchesForDisplay()
        ?.find(({ leagueId }) => String(leagueId) === this.words().leagueId),
  );
  private readonly names = computed((): PathWords => {
    const match = this.match();
    if (match) return toWords(match);
    const { groupName, leagueName, ...others } = this.words();
    return { ...others, groupName: toName(groupName), leagueName: toName(leagueName) };
  });
  protected readonly address = computed(() => this.addressOf(this.names()));
  protected readonly crumbs = computed((): Crumb[] => {
    const { breadcrumbsService } = this;
    const { sport, groupId, groupName, leagueId, leagueName } = this.names();
    const crumbs: Crumb[] = [
      {
        label: String(this.start()),
        address: breadcrumbsService.generateOfferPageLinkBC(),
        open: (event) => breadcrumbsService.openOfferPageFromBreadcrumbs(event),
      },
    ];
    if (sport) {
      const name = this.translationsService.getSportName(sport) ?? toName(this.words().sportName);
      crumbs.push(this.crumb(name, { sport }));
    }
    if (groupId) {
      crumbs.push(this.crumb(groupName || String(this.extras()), { sport, groupId, groupName }));
    }
    if (leagueId) crumbs.push(this.crumb(this.match()?.leagueName ?? leagueName, this.names()));
    const match = this.esMatch();
    return match ? [...crumbs, { label: `${match.home}\u00a0-\u00a0${match.away}` }] : crumbs;
  });

  private addressOf(words: PathWords): string {
    const { sport = '', groupId, leagueId } = words;
    const groups = groupId && !leagueId ? [Number(groupId)] : [];
    const leagues = leagueId ? [Number(leagueId)] : [];
    return this.offerPlaceService.getRoute(words, { sport, groups, leagues });
  }

  private crumb(label = '', words: PathWords): Crumb {
    const address = this.addressOf(words);
    return {
      label,
      address,
      open: (event) => {
        if (takeOverClick(event)) void this.router.navigateByUrl(address);
      },
    };
  }
}

function toWords(match: PrematchMatch): PathWords {
  const { sport, leagueGroupId, leagueId, leagueGroupToken } = match;
  const { groupId, groupName } = readLeagueToken(leagueGroupToken);
  return {
    sport,
    groupId: String(leagueGroupId),
    groupName: groupId === '0' ? '' : groupName,
    leagueId: String(leagueId),
    leagueName: toLeagueName(match),
  };
}

function toName(word = ''): string {
  const name = word.replaceAll('-', ' ');
  return name.charAt(0).toUpperCase() + name.slice(1);
}
