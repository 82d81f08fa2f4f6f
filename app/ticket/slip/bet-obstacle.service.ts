import { computed, inject, Service } from '@angular/core';
import { LiveHelperService } from '../../platform/live/live-helper.service';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import { isStopped } from '../../platform/live/live-records';
import { OdFeedService } from '../../platform/live/od-feed.service';
import { getMatchName } from '../../platform/offer/display-text';
import { pickCodeOf, type BetSlipMatch } from '../../platform/ticket/bet-slip';
import { OpenSlip } from '../../platform/ticket/open-slip';
import { findRepeated, needsMoreMatches } from '../../platform/ticket/slip-checks';

interface Obstacle {
  /** Key of the text. */
  text: string;
  match?: string;
  /** How many matches the slip must have. */
  least?: number | string;
}

/** Knows why the open slip cannot be placed as it is. On a long one, the match with the problem may be out of sight. */
@Service()
export class BetObstacleService {
  private readonly slip = inject(OpenSlip);
  private readonly odFeedService = inject(OdFeedService);
  private readonly liveHelperService = inject(LiveHelperService);
  private readonly liveMessageProcessorService = inject(LiveMessageProcessorService);

  /** Nothing can be calculated, because an odd is closed or a system has no hits. */
  readonly isInvalid = computed(() => this.slip.noOfCombinations === 0);

  readonly obstacle = computed((): Obstacle | undefined => {
    if (this.isInvalid()) return this.closedOdds() ?? { text: 'ticket.choose_hits' };
    return this.repeatedMatch() ?? this.missingMatches();
  });

  /** Only odds that do not come back by themselves ask the player to do something, so they are told first. */
  private closedOdds(): Obstacle | undefined {
    const reasons = this.slip
      .getMatchesAsArray()
      .filter(({ tips }) => tips.some(({ odd }) => odd === 0))
      .map((match) => ({ text: this.whyClosed(match), match: getMatchName(match) }));
    return reasons.find(({ text }) => text === 'ticket.closed_pick') ?? reasons.at(0);
  }

  private whyClosed({ code, feed, tips }: BetSlipMatch): string {
    if (this.odFeedService.isFeedDisabled(feed)) return 'ticket.odds_away';
    // Picks from before the match are closed for good once it runs.
    const running = tips[0].isLive && this.liveMessageProcessorService.getLiveHeader(code);
    if (!running || !isStopped(running)) return 'ticket.closed_pick';
    const betMap = this.liveMessageProcessorService.getLiveBetMap(code);
    const allReturn = tips.every((tip) =>
      this.liveHelperService.returnsAfterStop(pickCodeOf(tip), tip.specialValue, betMap),
    );
    return allReturn ? 'ticket.match_stopped' : 'ticket.closed_pick';
  }

  private repeatedMatch(): Obstacle | undefined {
    const match = findRepeated(this.slip.getMatchesAsArray());
    return match && { text: 'ticket.match_twice', match: getMatchName(match) };
  }

  /** Some matches can be played only together with others. */
  private missingMatches(): Obstacle | undefined {
    const matches = this.slip.getMatchesAsArray();
    const lonely = matches.find((match) => needsMoreMatches(match, matches.length));
    return (
      lonely && {
        text: 'ticket.too_few_matches',
        match: getMatchName(lonely),
        least: lonely.conditions,
      }
    );
  }
}
