import { computed, DOCUMENT, effect, inject, Service } from '@angular/core';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import type { BetPickGroup } from '../../platform/offer/offer-records';
import { KioskHandlerService } from '../kiosk/kiosk-handler.service';

/** How many markets a match has beside each other in the lists. A wide window has room for more. */
@Service()
export class MarketColumnsService {
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly isKiosk = inject(KioskHandlerService).isKioskMode();

  readonly count = computed(() => {
    const isWide = this.viewTypeService.isWide() && !this.isKiosk;
    if (this.viewTypeService.isViewTypeMobile()) return isWide ? 3 : 1;
    return isWide ? 4 : 3;
  });

  constructor() {
    const { style } = inject(DOCUMENT).documentElement;
    // The grids of the lists read it.
    effect(() => style.setProperty('--market-columns', String(this.count())));
  }

  /** The markets that the player has chosen, and in the columns that are left the first others. */
  fill(
    chosen: readonly BetPickGroup[],
    all: readonly BetPickGroup[],
    count = this.count(),
  ): BetPickGroup[] {
    const taken = new Set(chosen.map(({ id }) => id));
    return [...chosen, ...all.filter(({ id }) => !taken.has(id))].slice(0, count);
  }
}
