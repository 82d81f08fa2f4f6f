import { Directive, inject, input } from '@angular/core';
import { getMatchName } from '../../../platform/offer/display-text';
import type { FollowedMatch } from '../../state/followed-match';
import { MatchTextsService } from './match-texts.service';

/** Turns a button into the star of a match. As a component, it would cost each row a view of its own. */
@Directive({
  selector: 'button[tqMatchStar]',
  host: {
    class: 'star',
    '[class.selected]': 'followed().isFavorite()',
    '[attr.aria-label]': "texts.favorite() + ': ' + getMatchName(followed().details())",
    '[attr.aria-pressed]': 'followed().isFavorite()',
    '(click)': 'followed().toggleFavorite()',
  },
})
export class MatchStarDirective {
  protected readonly texts = inject(MatchTextsService);

  readonly followed = input.required<FollowedMatch>({ alias: 'tqMatchStar' });

  protected readonly getMatchName = getMatchName;
}
