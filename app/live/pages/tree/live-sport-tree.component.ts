import {
  Component,
  effect,
  inject,
  input,
  signal,
  untracked,
  ViewEncapsulation,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { LiveMatchHeader } from '../../../platform/live/live-records';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { HighlightedSportKey } from '../../../shared/highlighted-sport-key';
import { LeagueFlagComponent } from '../../../shared/league-flag/league-flag.component';
import { LiveMatchesService } from '../../state/live-matches.service';
import { LiveOfferHelperService } from '../../state/live-offer-helper.service';
import { NamedPlaceComponent } from '../../../shared/named-place.component';
import type { LiveOfferRoute } from '../../state/live-route.service';
import { LiveSpecialService } from '../../state/live-special.service';
import { LiveMatchShortViewComponent } from './live-match-short-view.component';

/** The running matches by sport and league. The tree is beside the pages that show single matches. */
@Component({
  selector: 'tq-live-sport-tree',
  templateUrl: './live-sport-tree.component.html',
  styleUrls: ['../../../shared/offer-tree/side-tree.css', './live-sport-tree.component.css'],
  // The rows get their styles from the file for side trees.
  encapsulation: ViewEncapsulation.None,
  host: { class: 'side-tree' },
  imports: [LeagueFlagComponent, LiveMatchShortViewComponent, NamedPlaceComponent, TranslatePipe],
})
export class LiveSportTreeComponent {
  private readonly translationsService = inject(TranslationsService);
  private readonly liveMatchesService = inject(LiveMatchesService);
  private readonly liveOfferHelperService = inject(LiveOfferHelperService);
  private readonly liveSpecialService = inject(LiveSpecialService);

  readonly origin = input.required<LiveOfferRoute>();

  /**
   * One match of each league, for each open sport. A league that begins later appears only when the sport
   * is opened again, so that no row moves under the pointer.
   */
  protected readonly leagues = signal<ReadonlyMap<string, LiveMatchHeader[]>>(new Map());
  protected readonly openLeagues = signal<ReadonlySet<number>>(new Set());

  constructor() {
    effect(() => {
      const match = this.liveSpecialService.getLastMatch()?.header;
      if (match && this.origin() === 'SPECIAL') untracked(() => this.reveal(match));
    });
  }

  protected getSports(): string[] {
    return this.liveMatchesService
      .getSports()
      .map(({ id }) => id)
      .filter((id) => id !== HighlightedSportKey);
  }

  protected getSportName(sport: string): string {
    return this.translationsService.getSportName(sport) || `global.sport_${sport}`;
  }

  protected getMatches(leagueId: number): LiveMatchHeader[] {
    return this.liveOfferHelperService
      .getLiveHeaders()
      .filter((match) => match.leagueId === leagueId);
  }

  protected closeAll(): void {
    this.leagues.set(new Map());
  }

  protected toggleSport(sport: string): void {
    const leagues = new Map(this.leagues());
    if (!leagues.delete(sport)) leagues.set(sport, this.findLeagues(sport));
    this.leagues.set(leagues);
  }

  protected toggleLeague(leagueId: number): void {
    const open = new Set(this.openLeagues());
    if (!open.delete(leagueId)) open.add(leagueId);
    this.openLeagues.set(open);
  }

  /**
   * Opens the league of the match that the page shows, so that the player sees the
   * league's other matches.
   */
  private reveal({ sport, leagueId }: LiveMatchHeader): void {
    if (
      !this.leagues()
        .get(sport)
        ?.some((league) => league.leagueId === leagueId)
    ) {
      this.leagues.update((leagues) => new Map(leagues).set(sport, this.findLeagues(sport)));
    }
    this.openLeagues.update((open) => new Set(open).add(leagueId));
  }

  private findLeagues(sport: string): LiveMatchHeader[] {
    const leagues = new Map<number, LiveMatchHeader>();
    for (const match of this.liveOfferHelperService.getLiveHeaders()) {
      if (match.sport === sport && !leagues.has(match.leagueId)) leagues.set(match.leagueId, match);
    }
    return [...leagues.values()];
  }
}
