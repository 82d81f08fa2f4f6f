import { Component, computed, inject, input } from '@angular/core';
import { ImageService } from '../../platform/content/image.service';
import { readLeagueToken } from '../../platform/offer/league-token';

/** The flag of a league, or a globe for one that belongs to no group. */
@Component({
  selector: 'tq-league-flag',
  template: `
    @if (picture(); as address) {
      <img class="flag" fetchpriority="low" [src]="address" alt="" />
    } @else if (showDefault()) {
      <i class="icon-default-flag default-league-flag" aria-hidden="true"></i>
    }
  `,
})
export class LeagueFlagComponent {
  private readonly imageService = inject(ImageService);

  readonly token = input<string>();
  readonly sport = input('');
  readonly showDefault = input(true);

  protected readonly picture = computed(() => {
    const { groupId, flagId } = readLeagueToken(this.token());
    return groupId === '0' ? '' : this.imageService.getImageSportSrc(flagId);
  });
}
