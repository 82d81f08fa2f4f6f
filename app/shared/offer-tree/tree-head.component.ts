import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { KioskHandlerService } from '../kiosk/kiosk-handler.service';
import { PinOfferTreeService } from './pin-offer-tree.service';

/** The top of a side tree: its title, and the button that pins it. */
@Component({
  selector: 'tq-tree-head',
  template: `
    @if (pinOfferTreeService.showAll()) {
      <h2>{{ heading() }}</h2>
    }
    @if (!isKiosk) {
      <button
        type="button"
        class="icon-btn"
        [attr.aria-label]="'offer.pin_tree' | translate"
        [attr.aria-pressed]="isPinned()"
        (click)="pinUnpin(!isPinned())"
      >
        <i
          class="icon-default-sm"
          [class]="isPinned() ? 'icon-unpin' : 'icon-pin-gray'"
          aria-hidden="true"
        ></i>
      </button>
    }
  `,
  host: { class: 'tree-head' },
  imports: [TranslatePipe],
})
export class TreeHeadComponent {
  protected readonly pinOfferTreeService = inject(PinOfferTreeService);
  protected readonly isKiosk = inject(KioskHandlerService).isKioskMode();

  /** Already translated. */
  readonly heading = input.required<string>();

  protected isPinned(): boolean {
    return this.pinOfferTreeService.getPinnedTree();
  }

  protected pinUnpin(pinned: boolean): void {
    this.pinOfferTreeService.updatePinnedTree(pinned);
  }
}
