import { Component, input } from '@angular/core';
import { translate } from '@ngx-translate/core';
import { getMatchName } from '../../../platform/offer/display-text';
import type { FollowedLiveMatch } from '../../state/followed-live-match';

/** The star of a running match. */
@Component({
  selector: 'tq-live-star',
  template: `
    <button
      type="button"
      class="star"
      [class.selected]="followed().isFavorite()"
      [attr.aria-label]="name() + ': ' + getMatchName(followed().match())"
      [attr.aria-pressed]="followed().isFavorite()"
      (click)="followed().toggleFavorite()"
    >
      <i class="icon-favorite" aria-hidden="true"></i>
    </button>
  `,
})
export class LiveStarComponent {
  readonly followed = input.required<FollowedLiveMatch>();

  protected readonly name = translate('match.favorite');
  protected readonly getMatchName = getMatchName;
}
