import { Location } from '@angular/common';
import { computed, effect, inject, Service, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslateService } from '@ngx-translate/core';
import { catchError, EMPTY, Observable, of, Subject, switchMap, tap } from 'rxjs';
import { ScriptLoaderService } from '../../platform/base/outside/script-loader.service';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { retryUntilAnswered } from '../../platform/base/requests/retry-pause';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import type { LiveMatchHeader } from '../../platform/live/live-records';
import { BetPickService } from '../../platform/offer/bet-pick.service';
import { getMatchName } from '../../platform/offer/display-text';
import { FavoriteService } from '../../platform/offer/favorite.service';
import type {
  BetLine,
  BetPickGroup,
  PrematchMatch,
  PrematchOdd,
} from '../../platform/offer/offer-records';
import { PrematchBetService } from '../../platform/offer/prematch-bet.service';
import { PrematchService } from '../../platform/offer/prematch.service';
import { MetaService } from '../../platform/start-up/meta.service';
import { whenFirstScreenStands } from '../../shared/after-first-screen';
import { findPlacedGroup } from '../../shared/odds/placed-groups';
import { OfferNavService } from '../../shared/offer/offer-nav.service';
import { BEGUN, FollowedMatch } from './followed-match';

/** Code of the tab with all markets. */
export const ALL_LINES = 0;
/** Code of the tab with the markets on single players. No market group belongs to it. */
export const PLAYERS_LINE = -999;

export interface MatchRequest {
  matchId: number;
  /** "true" when `matchId` contains the code of the match instead of its id. */
  useMatchCode?: string | null;
}

type Found = PrematchMatch | undefined;

/** The match on the match page, and its market groups as the player has filtered them. */
@Service()
export class PrematchSpecialService {
  private readonly location = inject(Location);
  private readonly processor = inject(LiveMessageProcessorService);
  private readonly translateService = inject(TranslateService);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly prematchService = inject(PrematchService);
  private readonly prematchBetService = inject(PrematchBetService);
  private readonly betPickService = inject(BetPickService);
  private readonly favoriteService = inject(FavoriteService);
  private readonly metaService = inject(MetaService);
  private readonly scriptLoaderService = inject(ScriptLoaderService);
  private readonly offerNavService = inject(OfferNavService);

  /** The match that the open match page has requested; undefined while another page is open. */
  private readonly request = signal<MatchRequest | undefined>(undefined);
  private readonly requests = new Subject<void>();
  private readonly answer = signal<Found>(undefined);
  private readonly problem = signal<'missing' | 'failed' | undefined>(undefined);
  private readonly selectedLine = signal(ALL_LINES);
  private readonly favorites = signal(false);
  private trackedVisit: MatchRequest | undefined;

  /** For all components that show odds of the match. */
  readonly followed = new FollowedMatch(this.answer, {
    vibrates: true,
    isShown: computed(() => this.request() !== undefined),
  });

  private readonly sport = computed(() => this.followed.details()?.sport);
  /** All market groups in the operator's order, with and without odds. */
  private readonly allGroups = computed(() => {
    const sport = this.sport();
    if (!sport) return [];
    const positions = this.betPickService.getPMSpecialBetPickGroupPositionList(sport, 'DEFAULT');
    return (positions ?? []).flatMap(
      (position) => findPlacedGroup(this.betPickService, position) ?? [],
    );
  });
  private readonly offeredGroups = computed(() =>
    this.allGroups().filter((group) => this.isNotEmptyGroup(group)),
  );
  private readonly lines = computed((): Pick<BetLine, 'code' | 'name'>[] => {
    const offered = new Set(this.offeredGroups().map(({ lineCode }) => lineCode));
    const betLines = this.betPickService.data?.betLines ?? [];
    const all = String(this.translateService.instant('betLines.all'));
    return [{ code: ALL_LINES, name: all }, ...betLines.filter(({ code }) => offered.has(code))];
  });
  private readonly shownGroups = computed(() => {
    const line = this.selectedLine();
    const rank = (group: BetPickGroup) => (this.isFavorite(group) ? 0 : 1);
    return this.offeredGroups()
      .filter(({ lineCode }) => line === ALL_LINES || lineCode === line)
      .filter((group) => !this.favorites() || this.isFavorite(group))
      .sort((one, other) => rank(one) - rank(other));
  });

  /** The address of the match in the live offer; undefined until it has begun, and when it is not offered there. */
  readonly livePath = computed(() => {
    const live = this.findInLiveOffer();
    return live && `/${this.offerNavService.getLiveSpecialRoute(live)}`;
  });

  constructor() {
    this.requests
      .pipe(
        switchMap(() => this.load()),
        takeUntilDestroyed(),
      )
      .subscribe((match) => {
        this.problem.set(match ? undefined : 'missing');
        if (match) this.answer.set(match);
      });
    effect(() => {
      const match = this.followed.details();
      if (match && this.request()) untracked(() => this.announce(match));
    });
  }

  /** Loads the match. Called when a match page opens, and again when the language has changed. */
  loadData(request: MatchRequest): void {
    if (request !== this.request()) {
      this.request.set(request);
      this.updateSelectedLine(ALL_LINES);
      this.publishGetFavorites(false);
      if (!isAsked(request, this.getPrematch())) this.answer.set(undefined);
    }
    this.problem.set(undefined);
    this.requests.next();
  }

  /** Called when the page with this request is left. Another match page may already have opened. */
  leave(request: MatchRequest): void {
    if (request !== this.request()) return;
    this.request.set(undefined);
    this.trackedVisit = undefined;
    this.requests.next();
  }

  getPrematch(): Found {
    return this.followed.match();
  }

  /** Why no match is shown. A request without an answer is repeated automatically. */
  getProblem(): 'missing' | 'failed' | undefined {
    return this.getPrematch() ? undefined : this.problem();
  }

  getBetPickGroups(): BetPickGroup[] {
    return this.shownGroups();
  }

  /** The first tab has all markets. The others follow if they contain odds. */
  getLines(): Pick<BetLine, 'code' | 'name'>[] {
    return this.lines();
  }

  getSelectedLine(): number {
    return this.selectedLine();
  }

  updateSelectedLine(code: number): void {
    this.selectedLine.set(code);
  }

  /** Whether only the player's favourite groups are shown. */
  getFavorites(): boolean {
    return this.favorites();
  }

  publishGetFavorites(only: boolean): void {
    this.favorites.set(only);
  }

  /** What the page says when it shows no market. */
  getEmptyText(): string {
    const favorites = this.favoriteService.pmSpecialGroupFavoriteMap.get(this.sport() ?? '');
    return this.favorites() && !favorites ? 'match.no_favorites' : 'no_odds';
  }

  isFavorite({ id }: BetPickGroup): boolean {
    return this.favoriteService.isPMGroupFav(this.sport() ?? '', String(id));
  }

  private findInLiveOffer(): LiveMatchHeader | undefined {
    const request = this.request();
    const hasBegun =
      this.problem() === 'missing' ||
      this.followed.matchStarted() ||
      this.followed.isWithdrawn() ||
      this.getPrematch()?.status === BEGUN;
    if (!request || !hasBegun) return undefined;
    return this.processor
      .getLiveHeadersRunning()
      .find((header) => header.showInLive && isAsked(request, header));
  }

  private load(): Observable<Found> {
    const request = this.request();
    if (!request) return EMPTY;
    const language = this.localeStateService.getLocale();
    const match = isCode(request)
      ? this.prematchService.getMatchSpecialByCode(language, request.matchId)
      : this.prematchService.getMatchSpecial(language, request.matchId);
    return match.pipe(
      tap({ error: () => this.problem.set('failed') }),
      retryUntilAnswered(),
      // The operator has refused the request, so the match does not exist.
      catchError(() => of(undefined)),
    );
  }

  /** Writes the shown match into the address, and reports the visit. */
  private announce(match: PrematchMatch): void {
    if (this.isInAddress(match)) {
      this.offerNavService.changeStatePrematchSpecial(match);
      this.metaService.nameChoice([getMatchName(match)]);
    }
    // The match is announced again whenever an odd changes. That is not a new visit.
    if (this.request() === this.trackedVisit) return;
    this.trackedVisit = this.request();
    // The script brings code of 10 KB along, for which the first odds must not wait.
    whenFirstScreenStands().subscribe(() =>
      this.scriptLoaderService.loadSportradarMatchPage(match),
    );
  }

  /** When it is not, the player has already gone on to another page. */
  private isInAddress({ id }: PrematchMatch): boolean {
    const words = this.location.path().split(/[/?]/).map(Number);
    return words.includes(id) || words.includes(this.request()!.matchId);
  }

  private isNotEmptyGroup(group: BetPickGroup): boolean {
    const match = this.getPrematch();
    if (!match) return false;
    const { betMap } = match;
    return group.tipTypes.some((tipType) =>
      betMap
        ? firstOpenOdd(betMap[tipType])
        : this.prematchBetService.getOddValue(match, tipType, group),
    );
  }
}

const isCode = ({ useMatchCode }: MatchRequest): boolean => useMatchCode === 'true';

function isAsked(
  request: MatchRequest,
  match: Pick<PrematchMatch, 'id' | 'matchCode'> | undefined,
): boolean {
  return request.matchId === (isCode(request) ? match?.matchCode : match?.id);
}

function firstOpenOdd(odds: Record<string, PrematchOdd> = {}): number | undefined {
  return Object.entries(odds).find(([specValue, { s }]) => specValue && s === 'U')?.[1].ov;
}
