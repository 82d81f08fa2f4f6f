import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { toClockTime, toDayAndMonth } from '../../../../platform/base/figures/local-time';
import { ViewTypeService } from '../../../../platform/base/page/view-type.service';
import { readLeagueToken } from '../../../../platform/offer/league-token';
import { TranslationsService } from '../../../../platform/start-up/translations.service';
import { DialogService } from '../../../../shared/dialogs/dialog.service';
import { LeagueFlagComponent } from '../../../../shared/league-flag/league-flag.component';
import { WayBackService } from '../../../../shared/links/way-back.service';
import { MarketLinesComponent } from '../../../../shared/market-lines/market-lines.component';
import { hasOfferFavorites } from '../../../../shared/offer/has-offer-favorites';
import { OfferNavService } from '../../../../shared/offer/offer-nav.service';
import { AppNavigationRoutes } from '../../../../shared/routes/app-navigation-routes';
import { PLAYERS_LINE, PrematchSpecialService } from '../../../state/prematch-special.service';
import { PrematchStatisticService } from '../../../state/prematch-statistic.service';
import { PopoverComponent } from '../../match-info/popover.component';
import { LiveLinkDirective } from '../../match-row/live-link.directive';

/** The head of a match page: the teams, the kick-off and the choice of markets. */
@Component({
  selector: 'tq-prematch-special-info',
  templateUrl: './prematch-special-info.component.html',
  styleUrls: [
    '../../../../shared/odds/back-bar.css',
    '../../../../shared/odds/board.css',
    './prematch-special-info.component.css',
  ],
  imports: [
    LeagueFlagComponent,
    LiveLinkDirective,
    MarketLinesComponent,
    RouterLink,
    TranslatePipe,
  ],
  host: { '[class.desktop]': 'viewTypeService.isViewTypeDesktop()' },
})
export class PrematchSpecialInfoComponent {
  private readonly wayBackService = inject(WayBackService);
  private readonly dialogService = inject(DialogService);
  private readonly offerNavService = inject(OfferNavService);
  private readonly translateService = inject(TranslateService);
  private readonly translationsService = inject(TranslationsService);
  protected readonly prematchSpecialService = inject(PrematchSpecialService);
  protected readonly prematchStatistic = inject(PrematchStatisticService);
  protected readonly viewTypeService = inject(ViewTypeService);
  protected readonly hasFavorites = hasOfferFavorites();
  protected readonly playersLine = PLAYERS_LINE;

  /** Makes the header smaller, which leaves more room for the markets. */
  readonly resizeHeader = input(false);

  protected readonly match = this.prematchSpecialService.followed.details;
  protected readonly notes = computed(
    () => this.match()?.matchInfo?.trim() || this.match()?.leagueInfo?.trim(),
  );
  protected readonly liveMatch = computed(() =>
    this.prematchSpecialService.followed.showLive() ? this.match() : undefined,
  );
  protected readonly kickOff = computed(() => {
    const moment = this.match()?.kickOffTime ?? 0;
    const year = String(new Date(moment).getFullYear()).slice(-2);
    return { day: `${toDayAndMonth(moment)}/${year}`, time: toClockTime(moment) };
  });
  protected readonly sportName = computed(() =>
    this.translationsService.getSportName(this.match()?.sport ?? ''),
  );
  protected readonly lines = computed(() => {
    const lines = this.prematchSpecialService.getLines();
    if (!this.match()?.superMatch) return lines;
    const name = String(this.translateService.instant('betLines.players'));
    return [...lines, { code: PLAYERS_LINE, name }];
  });

  protected back(): void {
    this.wayBackService.goBack(this.placeOfMatch());
  }

  protected presentPopover(event: Event): void {
    event.stopPropagation();
    void this.dialogService.openPopover({
      component: PopoverComponent,
      componentProps: { text: this.notes() },
      cssClass: 'match-info--popup',
      htmlAttributes: { 'aria-label': this.translateService.instant('match.notes') as string },
      event,
    });
  }

  private placeOfMatch(): string {
    const match = this.match();
    if (!match) return AppNavigationRoutes.OFFER;
    const { sport, leagueName, leagueId, leagueGroupToken } = match;
    const { groupName, groupId } = readLeagueToken(leagueGroupToken);
    return this.offerNavService.getPrematchLeagueRoute(
      sport,
      groupName,
      groupId,
      leagueName,
      String(leagueId),
    );
  }
}
