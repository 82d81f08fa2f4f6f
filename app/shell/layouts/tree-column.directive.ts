import { Directive, inject } from '@angular/core';
import { PinOfferTreeService } from '../../shared/offer-tree/pin-offer-tree.service';

/** The whole tree has other rows below an open sport, so a quick press still meets the icon that it was aimed at. */
const RESTING_MS = 250;

/** The column of a side tree: a pinned tree is narrow and opens while the pointer rests on it. */
@Directive({
  selector: '[tqTreeColumn]',
  host: {
    '[class.pinned]': 'pinOfferTreeService.getPinnedTree()',
    '[class.expanded]': 'pinOfferTreeService.showAll()',
    '(mouseenter)': 'enter()',
    '(mouseleave)': 'leave()',
  },
})
export class TreeColumnDirective {
  protected readonly pinOfferTreeService = inject(PinOfferTreeService);

  private opening?: ReturnType<typeof setTimeout>;

  protected enter(): void {
    if (!this.pinOfferTreeService.getPinnedTree()) return;
    this.opening = setTimeout(() => this.pinOfferTreeService.updateHoverTree(true), RESTING_MS);
  }

  protected leave(): void {
    clearTimeout(this.opening);
    this.pinOfferTreeService.updateHoverTree(false);
  }
}
