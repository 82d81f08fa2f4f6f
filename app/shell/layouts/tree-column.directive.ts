import { Directive, inject } from '@angular/core';
import { PinOfferTreeService } from '../../shared/offer-tree/pin-offer-tree.service';

/** The column of a side tree: a pinned tree is narrow and opens while the pointer is over it. */
@Directive({
  selector: '[tqTreeColumn]',
  host: {
    '[class.pinned]': 'pinOfferTreeService.getPinnedTree()',
    '[class.expanded]': 'pinOfferTreeService.showAll()',
    '(mouseenter)': 'enter()',
    '(mouseleave)': 'pinOfferTreeService.updateHoverTree(false)',
  },
})
export class TreeColumnDirective {
  protected readonly pinOfferTreeService = inject(PinOfferTreeService);

  protected enter(): void {
    if (this.pinOfferTreeService.getPinnedTree()) this.pinOfferTreeService.updateHoverTree(true);
  }
}
