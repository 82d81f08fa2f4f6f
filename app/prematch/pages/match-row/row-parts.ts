import { LeagueFlagComponent } from '../../../shared/league-flag/league-flag.component';
import { MatchLinkDirective } from './match-link.directive';
import { MatchMarksComponent } from './match-marks.component';
import { MatchStarDirective } from './match-star.directive';
import { OddRowComponent } from './odd-row.component';

/** What the rows of both devices are made of. */
export const RowParts = [
  LeagueFlagComponent,
  MatchLinkDirective,
  MatchMarksComponent,
  MatchStarDirective,
  OddRowComponent,
] as const;
