import { Component, computed, inject, input, signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import {
  defaultIfEmpty,
  finalize,
  first,
  forkJoin,
  merge,
  Observable,
  skip,
  switchMap,
  timer,
} from 'rxjs';
import type { Gift, GiftBonus } from '../../../platform/account/gift-records';
import {
  calculateBonus,
  isDepositEnough,
  isActivationHeld,
  mayActivate,
} from '../../../platform/account/gift-rules';
import { GiftRefusal, GiftService } from '../../../platform/account/gift.service';
import type { UserInfo } from '../../../platform/account/player-records';
import { GlobalConfig } from '../../../platform/base/configuration/global-config';
import { isOn } from '../../../platform/base/configuration/settings';
import { CurrencyFormatPipe } from '../../../platform/base/figures/currency-format.pipe';
import { pageAddress } from '../../../platform/base/outside/outside-address';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { InAppBrowserService } from '../../../shared/links/in-app-browser.service';
import { NavService } from '../../../shared/links/nav.service';
import { logNotLoaded } from '../../../shared/load-state';
import { playerText } from '../../../shared/player-text';
import { firstRows } from '../../../shared/scrolling/first-rows';
import { MoreRowsComponent } from '../../../shared/scrolling/more-rows.component';
import { ReadFirstDirective } from '../../../shared/taps/read-first.directive';
import { describeGift, type GiftCard } from './gift-card';
import { GiftPlaceService, unlessLeft } from './gift-place.service';
import { getPartnerAddress } from './partner-address';

const ROWS_PER_STEP = 20;
/** After this time, the list may have failed. */
const LIST_PATIENCE_MS = 10_000;

/** The leagues of each gift, by its uuid. Names that are still on their way are empty. */
export type LeaguesOfGifts = Record<string, { id: string; name: string }[]>;

interface GiftButton {
  text: string;
  isDisabled: boolean;
  /** The button only says that the gift is activated. */
  isDone?: boolean;
  /** The player first has to prove who he is. */
  awaitsIdentity?: boolean;
  press: () => void;
}

/** The player's gifts, each with what he can do with it. */
@Component({
  selector: 'tq-gift-list',
  templateUrl: './gift-list.component.html',
  styleUrls: ['../../../shared/fields/radio-row.css', './gift-list.component.css'],
  imports: [CurrencyFormatPipe, MoreRowsComponent, ReadFirstDirective, TranslatePipe],
})
export class GiftListComponent {
  private readonly giftService = inject(GiftService);
  private readonly giftPlaceService = inject(GiftPlaceService);
  private readonly authStateService = inject(AuthStateService);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly navService = inject(NavService);
  private readonly dialogService = inject(DialogService);
  private readonly router = inject(Router);
  private readonly text = playerText();

  readonly gifts = input<Gift[]>();
  readonly userInfo = input<UserInfo | null>();
  readonly leaguesMap = input<LeaguesOfGifts>();

  protected readonly currency = GlobalConfig.ccyForDisplay;
  private readonly needsVerification = isOn('disableGiftActivationUntilUserIsVerified');
  /** While it is true, some gifts wait until the player has proved who he is. */
  private readonly isHeld = computed(() => {
    const player = this.userInfo();
    return this.needsVerification && Boolean(player) && player?.documentStatus !== 1;
  });

  protected readonly ROWS_PER_STEP = ROWS_PER_STEP;
  protected readonly shown = firstRows(ROWS_PER_STEP);
  protected readonly cards = computed(() =>
    this.gifts()
      ?.slice(0, this.shown())
      .map((gift) => {
        const card = describeGift(gift);
        return { ...card, button: card.isForBets ? this.betButton(gift) : this.otherButton(gift) };
      }),
  );
  /** Ids of the chosen bonuses, by the uuid of their gift. */
  protected readonly chosenBonuses = signal<Partial<Record<string, string>>>({});
  /**
   * What the player has pressed, by the uuid of its gift, until the answer has come: the "button", the
   * name that leads to the "place" of the gift, or the id of a league.
   */
  private readonly pressed = signal<Partial<Record<string, string>>>({});

  private readonly newLists = toObservable(this.gifts).pipe(skip(1));

  protected isBusy({ uuid }: Gift, part: string): boolean {
    return this.pressed()[uuid] === part;
  }

  protected chooseBonus({ uuid }: Gift, { id }: GiftBonus): void {
    this.chosenBonuses.update((chosen) => ({ ...chosen, [uuid]: String(id) }));
  }

  protected readonly calculateBonus = calculateBonus;
  protected readonly isDepositEnough = isDepositEnough;

  protected openLeagueOrMatch(gift: Gift, leagueId?: string): void {
    const opening = this.giftPlaceService.openLeagueOrMatch(gift, leagueId);
    this.ask(gift, opening, leagueId ?? 'place');
  }

  /**
   * The link stands in the text of the gift, and a tap on that text leads to the gift's place, unless the link
   * itself leads to a page of the client.
   */
  protected openMore({ gift, more, hasPlace }: GiftCard): void {
    if (!more || this.navService.openPage(more)) return;
    this.navService.openLink(more, 'browser');
    if (hasPlace) this.openLeagueOrMatch(gift);
  }

  private betButton(gift: Gift): GiftButton {
    const isDone = gift.status === 'ACTIVATED';
    return {
      text: isDone ? 'gift.activated' : 'gift.activate',
      isDone,
      awaitsIdentity: !isDone && this.isHeld() && isActivationHeld(gift),
      isDisabled: !mayActivate(gift, this.chosenBonuses()[gift.uuid], this.isHeld()),
      press: () => this.activateWithBonus(gift),
    };
  }

  private otherButton(gift: Gift): GiftButton {
    const { giftType, status, bonuses = [], targetUrl, extGiftRef } = gift;
    const isDone = status === 'ACTIVATED';
    const isHeld = this.isHeld();
    if (giftType === 'EG') {
      return {
        text: 'global.sign_in',
        isDisabled: !targetUrl || !extGiftRef,
        press: () => this.signIn(gift),
      };
    }
    if (isDone && bonuses.length === 1 && bonuses[0].fsCampaignId) {
      const awaitsIdentity = isHeld && ['R', 'PB'].includes(giftType);
      return {
        text: 'gift.activate',
        awaitsIdentity,
        isDisabled: awaitsIdentity,
        press: () => this.use(gift),
      };
    }
    const placeless = isDone ? 'gift.activated' : 'gift.activate';
    const awaitsIdentity = !isDone && isHeld && isActivationHeld(gift);
    return {
      text: targetUrl ? 'casino.playNow' : placeless,
      isDone,
      awaitsIdentity,
      isDisabled: isDone || awaitsIdentity,
      press: () => this.process(gift),
    };
  }

  private activateWithBonus(gift: Gift): void {
    const { uuid, bonuses = [] } = gift;
    const bonusId = bonuses.length === 1 ? bonuses[0].id : this.chosenBonuses()[uuid];
    const activation = this.giftService.activateUserGiftWithBonus(uuid, bonusId).pipe(
      unlessLeft(this.router),
      switchMap(() => this.giftPlaceService.openLeagueOrMatch(gift)),
    );
    this.ask(gift, this.untilListed(activation));
  }

  /** Activates the gift, or opens the page to which it leads. */
  private process(gift: Gift): void {
    const { uuid, targetUrl } = gift;
    const player = this.userInfo();
    if (!targetUrl) this.ask(gift, this.untilListed(this.giftService.activateUserGift(uuid)));
    // Only pages outside have to be told who the player is.
    else if (player && !this.navService.openPage(targetUrl)) {
      const address = this.giftService.getReformSolutionsTargetUrl(
        this.navService.resolve(targetUrl)?.href ?? '',
        player.username,
        uuid,
        player.uuid,
        player.code,
      );
      void this.inAppBrowserService.openExternalLinkInModal(
        address,
        'custom-modal-gift-target-popup',
      );
    }
  }

  private use(gift: Gift): void {
    if (!this.isHeld()) this.ask(gift, this.untilListed(this.giftService.useGift(gift.uuid)));
  }

  /** Only the next list shows what has become of the gift. Until then, its button would ask for the same again. */
  private untilListed(request: Observable<unknown>): Observable<unknown> {
    const nextList = merge(this.newLists, timer(LIST_PATIENCE_MS)).pipe(first());
    return forkJoin([request.pipe(defaultIfEmpty(null)), nextList]);
  }

  private signIn(gift: Gift): void {
    const player = this.userInfo();
    if (!player || !['ACTIVATED', 'GRANTED'].includes(gift.status)) return;
    // Never a page of the client: the partner gets the player's data with it.
    const address = getPartnerAddress(gift, player);
    if (pageAddress(address)) void this.inAppBrowserService.openInNewTab(address);
  }

  /** One request for each gift at a time, so that a double tap asks only once. */
  private ask({ uuid }: Gift, request: Observable<unknown>, part = 'button'): void {
    if (this.pressed()[uuid]) return;
    const mark = (now?: string) => this.pressed.update((known) => ({ ...known, [uuid]: now }));
    mark(part);
    request
      .pipe(finalize(() => mark()))
      .subscribe({ error: (error: unknown) => void this.tell(error) });
  }

  private async tell(error: unknown): Promise<void> {
    // The player already knows that his session has ended.
    if (!this.authStateService.isAuthenticated()) return;
    const isRefusal = error instanceof GiftRefusal;
    if (!isRefusal) logNotLoaded(error);
    await this.dialogService.openAlert({
      header: this.text('gifts.title'),
      message: isRefusal ? error.message : this.text('account.no_answer'),
      buttons: ['OK'],
    });
  }
}
