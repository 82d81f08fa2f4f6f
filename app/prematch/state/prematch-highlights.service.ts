/*
 * Builds one HighlightList for each kind of highlight and hands it out by type. The lists get
 * functions instead of data: one asks for the sports, one for the matches of a sport, and one
 * looks up the groups for the columns. The three share a signal that the group definitions have
 * changed, and their sports pass through ask, which puts the favourites first.
 */
import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { combineLatest, map, Observable, switchMap, take } from 'rxjs';
import { BetPickService } from '../../platform/offer/bet-pick.service';
import { FavoriteService } from '../../platform/offer/favorite.service';
import { ownAnnex } from '../../platform/offer/filter-params';
import { PrematchService } from '../../platform/offer/prematch.service';
import { TranslationsService } from '../../platform/start-up/translations.service';
import { compareFirst } from '../../shared/offer/offer-order';
import { HighlightList } from './highlight-list';
import { HighlightType } from './highlight-type';
import { placeGroups } from '../../shared/odds/placed-groups';

const layoutPhase = 'DEFAULT';

/** The kinds of highlights that have a list of their own. */
export type HighlightListType =
  typeof HighlightType.TOP | typeof HighlightType.BONUS | typeof HighlightType.LAST_MIN;

/** Top matches, bonus tips and the matches that begin next. */
@Service()
export class PrematchHighlightsService {
  private readonly translateService = inject(TranslateService);
  private readonly prematchService = inject(PrematchService);
  private readonly betPickService = inject(BetPickService);
  private readonly favoriteService = inject(FavoriteService);
  private readonly translationsService = inject(TranslationsService);
  /**
   * Filled once in the constructor, so callers that ask for the same type share one list and its
   * state.
   */
  private readonly lists: Record<HighlightListType, HighlightList>;

  constructor() {
    const service = this.prematchService;
    // Emits first when both sources have emitted, and from then on whenever either of them does.
    const definitions = combineLatest([
      this.betPickService.isBetPickDataReady,
      this.betPickService.getLiveTopSubject,
    ]);
    const { betPickService } = this;
    // Used for top matches and for the last-minute list, so a change here affects the columns of
    // both. The layout is looked up at the time of the call, not when the list is built.
    const topGroups = (sport: string) =>
      placeGroups(
        betPickService,
        betPickService.getPMTopBetPickGroupPositionList(sport, layoutPhase),
      );
    this.lists = {
      [HighlightType.TOP]: new HighlightList(
        {
          // The language is read inside the function, so a request made after a change of language
          // uses the new one. Read outside, it would stay as it was when the service was created.
          getSports: () => this.ask(service.getSportsForTopMatches(this.language, ownAnnex())),
          getMatches: (sport, limit) =>
            service.getOfferTopMatches(this.language, sport, ownAnnex(), limit),
          getGroups: topGroups,
        },
        definitions,
      ),
      [HighlightType.BONUS]: new HighlightList(
        {
          getSports: () => this.ask(service.getSportsForBonusTipMatches(this.language, ownAnnex())),
          getMatches: (sport, limit) =>
            service.getOfferBonusMatches(this.language, sport, ownAnnex(), limit),
          // Bonus tips have a layout of their own. A sport without one gets no columns instead of
          // those of the top matches.
          getGroups: (sport) =>
            placeGroups(
              betPickService,
              betPickService.getPMBonusTipBetPickGroupPositionList(sport, layoutPhase),
            ),
        },
        definitions,
      ),
      [HighlightType.LAST_MIN]: new HighlightList(
        {
          getSports: () =>
            this.ask(service.getSportsForLastMinuteMatches(this.language, ownAnnex())),
          getMatches: (sport, limit) =>
            service.getOfferLastMinuteMatches(this.language, sport, ownAnnex(), limit),
          getGroups: topGroups,
        },
        definitions,
      ),
    };
  }

  getList(type: HighlightListType): HighlightList {
    return this.lists[type];
  }

  private get language(): string {
    return this.translateService.getCurrentLang() ?? '';
  }

  /** The player's favourite sports come first. */
  private ask(sports: Observable<string[]>): Observable<string[]> {
    // The request is subscribed to after the first emission of the sport data. Without take(1), a
    // later emission would send the request again. The language, however, is already fixed when
    // ask is called.
    return this.translationsService.isSportDataReady().pipe(
      take(1),
      switchMap(() => sports),
      map((list) => {
        // Read when the answer arrives, so a star given later changes the order with the next
        // load, not at once.
        const favorites = this.favoriteService.sportFavoriteSet;
        // Sorts a copy and leaves the answer as it came. The sort is stable: with T as favourite,
        // S, B, T becomes T, S, B.
        return list.toSorted(compareFirst((sport) => favorites.has(sport)));
      }),
    );
  }
}
