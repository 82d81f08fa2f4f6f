import { LeagueFlagComponent } from '../../../shared/league-flag/league-flag.component';
import { LiveLinkDirective } from './live-link.directive';
import { MatchLinkDirective } from './match-link.directive';
import { MatchMarksComponent } from './match-marks.component';
import { MatchStarDirective } from './match-star.directive';
import { OddRowComponent } from './odd-row.component';

/** The components that the match rows of phone and desktop use. */
export const RowParts = [
  LeagueFlagComponent,
  LiveLinkDirective,
  MatchLinkDirective,
  MatchMarksComponent,
  MatchStarDirective,
  OddRowComponent,
] as const;
