import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import {
  catchError,
  defaultIfEmpty,
  defer,
  EMPTY,
  map,
  merge,
  Observable,
  skip,
  Subject,
  switchMap,
  tap,
} from 'rxjs';
import type { Gift } from '../../../platform/account/gift-records';
import { GiftService } from '../../../platform/account/gift.service';
import { UserInfoService } from '../../../platform/account/user-info.service';
import { LocaleStateService } from '../../../platform/base/page/locale-state.service';
import { PrematchService } from '../../../platform/offer/prematch.service';
import { ignoreFailure, LoadState } from '../../../shared/load-state';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { AccountPageComponent } from '../../../shared/page-base/account-page.component';
import { GiftListComponent, type LeaguesOfGifts } from './gift-list.component';

/** The gifts that the operator has given to the player. */
@Component({
  selector: 'tq-gifts-page',
  template: `
    <tq-account-page [pageTitle]="'gifts.title' | translate" [icon]="icon()" phoneIcon="">
      @if (gifts(); as gifts) {
        <tq-gift-list [gifts]="gifts" [userInfo]="userInfo()" [leaguesMap]="leaguesMap()" />
      } @else if (loading.hasFailed()) {
        <tq-not-loaded text="gifts.not_loaded" (tryAgain)="loads.next()" />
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
  protected readonly loads = new Subject<void>();
  protected readonly loading = new LoadState();
  protected readonly gifts = signal<Gift[] | undefined>(undefined);
  protected readonly leaguesMap = signal<LeaguesOfGifts | undefined>(undefined);
  protected readonly userInfo = toSignal(this.userInfoService.getUserInfoSubs());

  constructor() {
    this.userInfoService.pollAndSaveIUserInfo();
    // The stream begins with the state of now, and the first list is loaded when the page enters.
    const changes = this.giftService.getUnreadGifts().pipe(skip(1));
    merge(this.loads, changes, inject(TranslateService).onLangChange)
      .pipe(
        switchMap(() => this.loading.watch(defer(() => this.giftService.getUserGifts()))),
        tap((gifts) => this.gifts.set(gifts ?? [])),
        switchMap((gifts) => merge(...(gifts ?? []).map((gift) => this.loadLeagues(gift)))),
        takeUntilDestroyed(),
      )
      .subscribe((leagues) => this.leaguesMap.update((known) => ({ ...known, ...leagues })));
  }

  /** The page stays alive in the stack, and the gifts may have changed meanwhile. */
  ionViewWillEnter(): void {
    this.loads.next();
  }

  /** Until their names arrive, the leagues have their places, so that the gifts below do not move. */
  private loadLeagues({ uuid, leagueIdsToken }: Gift): Observable<LeaguesOfGifts> {
    if (!leagueIdsToken) return EMPTY;
    const known = this.leaguesMap()?.[uuid]?.filter(({ name }) => name) ?? [];
    if (known.length === 0) {
      const places = leagueIdsToken.split('#').map((id) => ({ id, name: '' }));
      this.leaguesMap.update((others) => ({ ...others, [uuid]: places }));
    }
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
