/*
 * Loads the gifts of the player and, for gifts that name leagues, the names of those leagues, and
 * hands both to the list together with the player's data. The gifts are loaded whenever the page
 * is entered. Each new list starts a round of league requests, whose results are merged into one
 * map by the uuid of the gift. The list can therefore be shown before the names are there.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { catchError, defaultIfEmpty, EMPTY, map, merge, Observable, skip, switchMap } from 'rxjs';
import type { Gift } from '../../../platform/account/gift-records';
import { GiftService } from '../../../platform/account/gift.service';
import { UserInfoService } from '../../../platform/account/user-info.service';
import { LocaleStateService } from '../../../platform/base/page/locale-state.service';
import { PrematchService } from '../../../platform/offer/prematch.service';
import { ignoreFailure } from '../../../shared/load-state';
import { Loaded } from '../../../shared/loaded';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { AccountPageComponent } from '../../../shared/page-base/account-page.component';
import { GiftListComponent, type LeaguesOfGifts } from './gift-list.component';

/** The gifts that the operator has given to the player. */
@Component({
  selector: 'tq-gifts-page',
  template: `
    <tq-account-page [pageTitle]="'gifts.title' | translate" [icon]="icon()" phoneIcon="">
      @if (gifts.get(); as gifts) {
        <tq-gift-list [gifts]="gifts" [userInfo]="userInfo()" [leaguesMap]="leaguesMap()" />
      } @else if (gifts.hasFailed()) {
        <tq-not-loaded text="gifts.not_loaded" (tryAgain)="gifts.load()" />
      } @else {
        <div class="spin spin--list"></div>
      }
    </tq-account-page>
  `,
  imports: [AccountPageComponent, GiftListComponent, NotLoadedComponent, TranslatePipe],
})
export class GiftsPageComponent {
  private readonly giftService = inject(GiftService);
  private readonly prematchService = inject(PrematchService);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly userInfoService = inject(UserInfoService);

  protected readonly icon = computed(() =>
    this.giftService.giftsState.active ? 'icon-gift-open' : 'icon-gift',
  );
  /**
   * A missing list becomes an empty one. That still counts as loaded in the template, where null
   * would leave the spinner turning.
   */
  protected readonly gifts = new Loaded(
    () => this.giftService.getUserGifts().pipe(map((gifts) => gifts ?? [])),
    // The stream begins with the state of now, and the first list is loaded when the page enters.
    this.giftService.getUnreadGifts().pipe(skip(1)),
    inject(TranslateService).onLangChange,
  ).perSession();
  /**
   * Filled in two steps for each gift: first the ids with empty names, then what the offer
   * answers.
   */
  protected readonly leaguesMap = signal<LeaguesOfGifts | undefined>(undefined);
  protected readonly userInfo = toSignal(this.userInfoService.getUserInfoSubs());

  constructor() {
    this.userInfoService.pollAndSaveIUserInfo();
    // Before the first list there are no gifts and so no requests. A newer list drops the requests
    // that are still open for the older one, and each gift's leagues are put in as they arrive,
    // without waiting for the others.
    toObservable(computed(() => this.gifts.get() ?? []))
      .pipe(
        switchMap((gifts) => merge(...gifts.map((gift) => this.loadLeagues(gift)))),
        takeUntilDestroyed(),
      )
      .subscribe((leagues) => this.leaguesMap.update((known) => ({ ...known, ...leagues })));
  }

  /** The page stays alive in the stack, and the gifts may have changed meanwhile. */
  ionViewWillEnter(): void {
    this.gifts.load();
  }

  /** Until their names arrive, the leagues have their places, so that the gifts below do not move. */
  private loadLeagues({ uuid, leagueIdsToken }: Gift): Observable<LeaguesOfGifts> {
    if (!leagueIdsToken) return EMPTY;
    // Names from an earlier round, without the entries that are still only places. They stay
    // visible during the new request.
    const known = this.leaguesMap()?.[uuid]?.filter(({ name }) => name) ?? [];
    // With names already known, empty places would make them vanish for a moment. Otherwise
    // '12#34' becomes two entries, with the ids '12' and '34' and no names.
    if (known.length === 0) {
      const places = leagueIdsToken.split('#').map((id) => ({ id, name: '' }));
      this.leaguesMap.update((others) => ({ ...others, [uuid]: places }));
    }
    // The service takes the ids with commas, so '12#34' is sent as '12,34'. The default comes
    // after the error handler, so it also applies when that handler returns an empty stream. The
    // names known so far are then kept; if there were none, an empty list replaces the places.
    return this.prematchService
      .getLeagueOfferByIdsDesk(
        this.localeStateService.getLocale(),
        leagueIdsToken.replaceAll('#', ','),
      )
      .pipe(
        map(({ categories }) => categories),
        catchError(ignoreFailure),
        defaultIfEmpty(known),
        map((leagues) => ({ [uuid]: leagues })),
      );
  }
}
