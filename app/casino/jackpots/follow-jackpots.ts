import { inject } from '@angular/core';
import { JackpotFeedService } from '../../platform/casino/jackpot-feed.service';
import { followWhileShown } from '../../shared/page-base/while-shown';

/** Called by all that shows jackpots, so that the operator tells their amounts while the player sees one. */
export function followJackpots(): void {
  followWhileShown(inject(JackpotFeedService).follow());
}
