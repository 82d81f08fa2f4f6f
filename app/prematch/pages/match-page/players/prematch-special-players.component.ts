import {
  Component,
  computed,
  DestroyRef,
  inject,
  Injector,
  runInInjectionContext,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { LocaleStateService } from '../../../../platform/base/page/locale-state.service';
import { BetPickService } from '../../../../platform/offer/bet-pick.service';
import { ownAnnex } from '../../../../platform/offer/filter-params';
import type { BetPickGroup, PrematchMatch } from '../../../../platform/offer/offer-records';
import { PrematchBetService } from '../../../../platform/offer/prematch-bet.service';
import { PrematchService } from '../../../../platform/offer/prematch.service';
import { NotLoadedComponent } from '../../../../shared/not-loaded/not-loaded.component';
import { FollowedMatch } from '../../../state/followed-match';
import { PrematchSpecialService } from '../../../state/prematch-special.service';
import { PlayerMarketComponent } from './player-market.component';

/** Stands for the groups that belong to no tab of the match page. */
const EXTRAS_LINE = -1;

/** The markets on single players of a match, each with a row for every player. */
@Component({
  selector: 'tq-prematch-special-players',
  templateUrl: './prematch-special-players.component.html',
  styleUrl: './prematch-special-players.component.css',
  imports: [NotLoadedComponent, PlayerMarketComponent, TranslatePipe],
})
export class PrematchSpecialPlayersComponent {
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly prematchService = inject(PrematchService);
  private readonly betPickService = inject(BetPickService);
  private readonly prematchBetService = inject(PrematchBetService);
  private readonly translateService = inject(TranslateService);
  private readonly host = inject(PrematchSpecialService).followed;

  /** Undefined until the players are loaded. */
  protected readonly players = signal<FollowedMatch[] | undefined>(undefined);
  protected readonly hasFailed = signal(false);
  private readonly groups = signal<BetPickGroup[]>([]);
  private readonly chosenLine = signal<number | undefined>(undefined);

  protected readonly lines = computed(() => {
    const offered = new Set(this.groups().map(({ lineCode }) => lineCode));
    const extras = {
      code: EXTRAS_LINE,
      name: String(this.translateService.instant('header.extras')),
    };
    const betLines = this.betPickService.data?.betLines ?? [];
    return [...betLines.filter(({ code }) => code !== EXTRAS_LINE), extras].filter(({ code }) =>
      offered.has(code),
    );
  });
  protected readonly selectedLine = computed(() => this.chosenLine() ?? this.lines()[0]?.code);
  protected readonly shownGroups = computed(() =>
    this.groups().filter(({ lineCode }) => lineCode === this.selectedLine()),
  );

  constructor() {
    this.load();
  }

  protected load(): void {
    const matchCode = this.host.match()?.matchCode;
    if (!matchCode) return;
    this.hasFailed.set(false);
    this.prematchService
      .getOfferForSuperMatch(this.localeStateService.getLocale(), ownAnnex(), matchCode)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: ({ esMatches = [] }) => this.show(esMatches),
        error: () => this.hasFailed.set(true),
      });
  }

  protected selectLine(code: number): void {
    this.chosenLine.set(code);
  }

  private show(matches: PrematchMatch[]): void {
    const groups = new Map<number, BetPickGroup>();
    for (const match of matches) {
      for (const group of this.prematchBetService.getBetPickGroupListForMatch(match)) {
        if (!groups.has(group.id)) groups.set(group.id, group);
      }
    }
    const { host } = this;
    this.groups.set([...groups.values()]);
    this.players.set(
      runInInjectionContext(this.injector, () =>
        matches.map((match) => new FollowedMatch(signal(match), { vibrates: true, host })),
      ),
    );
  }
}
