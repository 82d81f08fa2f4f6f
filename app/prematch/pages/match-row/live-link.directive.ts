import { computed, Directive, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { getMatchName } from '../../../platform/offer/display-text';
import { takeOverClick } from '../../../shared/links/take-over-click';
import { type LiveMatchPlace, OfferNavService } from '../../../shared/offer/offer-nav.service';
import { MatchTextsService } from './match-texts.service';

/** A link from a match that has begun to its page in the live offer. */
@Directive({
  selector: 'a[tqLiveLink]',
  host: {
    '[attr.href]': 'path()',
    '[attr.title]': 'texts.nowLive()',
    '[attr.aria-label]': "texts.nowLive() + ': ' + getMatchName(match())",
    '(click)': 'open($event)',
  },
})
export class LiveLinkDirective {
  private readonly router = inject(Router);
  private readonly offerNavService = inject(OfferNavService);
  protected readonly texts = inject(MatchTextsService);

  readonly match = input.required<LiveMatchPlace>({ alias: 'tqLiveLink' });

  protected readonly getMatchName = getMatchName;
  protected readonly path = computed(() => this.offerNavService.getLiveSpecialRoute(this.match()));

  protected open(event: MouseEvent): void {
    if (takeOverClick(event)) void this.router.navigateByUrl(this.path());
  }
}
