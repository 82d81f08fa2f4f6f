import { Directive, inject, input } from '@angular/core';
import type { FollowedMatch } from '../../state/followed-match';
import { MatchTextsService } from './match-texts.service';

/** Makes a button the star of a match. A directive, since a component would cost each row a view. */
@Directive({
  selector: 'button[tqMatchStar]',
  host: {
    class: 'star',
    '[class.selected]': 'followed().isFavorite()',
    '[attr.aria-label]': 'texts.favorite()',
    '[attr.aria-pressed]': 'followed().isFavorite()',
    '(click)': 'followed().toggleFavorite()',
  },
})
export class MatchStarDirective {
  protected readonly texts = inject(MatchTextsService);

  readonly followed = input.required<FollowedMatch>({ alias: 'tqMatchStar' });
}
