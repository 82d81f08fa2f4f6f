import { Directive, inject, OnDestroy } from '@angular/core';
import { PinOfferTreeService } from '../../shared/offer-tree/pin-offer-tree.service';

/** The whole tree has other rows below an open sport, so a quick press still meets the icon that it was aimed at. */
const PAUSE_MS = 250;

/** The column of a side tree: a pinned tree is narrow and opens a moment after the pointer has come. */
@Directive({
  selector: '[tqTreeColumn]',
  host: {
    '[class.pinned]': 'pinOfferTreeService.getPinnedTree()',
    '[class.expanded]': 'pinOfferTreeService.showAll()',
    '(mouseenter)': 'enter()',
    '(mouseleave)': 'leave()',
  },
})
export class TreeColumnDirective implements OnDestroy {
  protected readonly pinOfferTreeService = inject(PinOfferTreeService);

  private opening?: ReturnType<typeof setTimeout>;

  protected enter(): void {
    if (!this.pinOfferTreeService.getPinnedTree()) return;
    this.opening = setTimeout(() => this.pinOfferTreeService.updateHoverTree(true), PAUSE_MS);
  }

  ngOnDestroy(): void {
    this.leave();
  }

  protected leave(): void {
    clearTimeout(this.opening);
    this.pinOfferTreeService.updateHoverTree(false);
  }
}
