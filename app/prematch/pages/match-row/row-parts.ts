import { LeagueFlagComponent } from '../../../shared/league-flag/league-flag.component';
import { MatchLinkDirective } from './match-link.directive';
import { MatchMarksComponent } from './match-marks.component';
import { MatchStarDirective } from './match-star.directive';
import { OddRowComponent } from './odd-row.component';

/** The components that the match rows of phone and desktop use. */
export const RowParts = [
  LeagueFlagComponent,
  MatchLinkDirective,
  MatchMarksComponent,
  MatchStarDirective,
  OddRowComponent,
] as const;
