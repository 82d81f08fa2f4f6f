import type { LiveHeaderRecord, LiveMatchRecord } from '../../app/platform/live/live-message.ts';
import { takesBets, type LiveResults } from '../../app/platform/live/live-records.ts';
import { competitions, leagueGroupToken, leagueName } from '../offer/competitions.ts';
import type { Fixture } from '../offer/fixtures.ts';
import type { Score } from '../offer/outcomes.ts';
import { strengthsOf } from '../offer/strengths.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import { seededRandom } from '../server/random.ts';
import { sportNames } from '../start-up/sport-names.ts';
import { courseOf, newPlay, type Course, type Play } from './course.ts';
import { MatchOdds } from './match-odds.ts';
import { scoreOf } from './progress.ts';

const sportPlaces = new Map(
  sportNames('en').map(({ sportTypeCode, sortValue }) => [sportTypeCode, sortValue]),
);
const matchNotes: Record<string, Localised> = {
  ES: { sr: 'Meč traje 2 × 6 minuta.', en: 'The match lasts 2 × 6 minutes.' },
  CS: { sr: 'Pobednik je ko prvi dobije dve mape.', en: 'The first to win two maps wins.' },
};

/** Sports with an odds feed of their own. */
const electronic = ['ES', 'VS', 'CS', 'LL'];

/**
 * A match of the live offer. Its play is calculated from its id, so after a restart it
 * goes on in the same way.
 */
export class RunningMatch {
  readonly fixture: Fixture;
  readonly play: Play;
  readonly odds: MatchOdds;
  isOver = false;
  showInLive = true;
  bettingAllowed = true;
  hasResults = true;
  hasOdds = true;
  hasStream: boolean;
  /** Set by hand. Without it, odds open and close with the play. */
  status: string | undefined;

  private readonly course: Course;
  private nextStep: number;
  /** Whether something has happened in the match since its odds were calculated. */
  private hasNews = true;

  constructor(fixture: Fixture) {
    this.fixture = fixture;
    this.hasStream = fixture.matchCode % 2 === 0;
    this.play = newPlay(fixture.competition.sport, seededRandom(fixture.id), strengthsOf(fixture));
    this.odds = new MatchOdds(fixture);
    this.course = courseOf(fixture.competition.sport, this.play);
    this.nextStep = fixture.kickOffTime;
  }

  /** Continues the match up to the given time. Returns false when nothing has happened. */
  playUntil(time: number): boolean {
    if (this.isOver || this.nextStep > time) return false;
    while (!this.isOver && this.nextStep <= time) {
      const step = this.course.next();
      if (step.done) this.isOver = true;
      else this.nextStep += step.value * 1000;
    }
    this.hasNews = true;
    return true;
  }

  /** Changes the match by hand. */
  change(edit: (match: RunningMatch) => void): void {
    edit(this);
    this.hasNews = true;
  }

  /**
   * Brings the odds up to date, and returns what is new. They are calculated once for everybody who asks: only after
   * something has happened in the match, or when it is its turn to change them.
   */
  followPlay(now: number): Pick<LiveMatchRecord, 'odds' | 'changedOdds'> | undefined {
    if (!this.hasNews && !this.odds.isDue(now)) return undefined;
    this.hasNews = false;
    return this.odds.follow(this.hasOdds ? this.play.results : undefined, now);
  }

  /** The current odd for a ticket; 0 when there is none. */
  openOdd(tipType: number, specialValue: string | undefined): number {
    const { showInLive, bettingAllowed } = this;
    const isOpen = takesBets({ liveStatus: this.liveStatus(), showInLive, bettingAllowed });
    return isOpen ? this.odds.openOdd(tipType, specialValue) : 0;
  }

  get feed(): string {
    return electronic.includes(this.fixture.competition.sport) ? 'LIVE_ELECTRONIC' : 'LIVE';
  }

  get leaguePlace(): number {
    return competitions.indexOf(this.fixture.competition) + 1;
  }

  liveStatus(): string {
    return this.status ?? (this.play.oddsClosed ? 'STOPPED' : 'RUNNING');
  }

  score(): Score {
    return scoreOf(this.play.results, 'CURRENT_SCORE');
  }

  results(): LiveResults | undefined {
    return this.hasResults ? this.play.results : undefined;
  }

  header(languages: string[]): LiveHeaderRecord {
    const { id, matchCode, competition, home, away, kickOffTime } = this.fixture;
    const { sport } = competition;
    // One match in three has no tracker, one in five is known to the second tracker provider.
    const hasLmt = matchCode % 3 > 0;
    return {
      matchCode,
      id,
      leagueId: competition.id,
      sport,
      home,
      away,
      kickOffTime,
      liveStatus: this.liveStatus(),
      showInLive: this.showInLive,
      bettingAllowed: this.bettingAllowed,
      hasLmt,
      feed: this.feed,
      brMatchId: hasLmt ? id : undefined,
      externalId: matchCode % 5 === 0 ? id : undefined,
      hasStream: this.hasStream,
      sportSortValue: sportPlaces.get(sport),
      leagueSortValue: this.leaguePlace,
      texts: Object.fromEntries(
        languages.map((language) => [
          language,
          {
            leagueName: leagueName(competition, language),
            leagueGroupToken: leagueGroupToken(competition, language),
            leagueInfo: '',
            matchInfo: sport in matchNotes ? inLanguage(matchNotes[sport], language) : '',
          },
        ]),
      ),
    };
  }
}
