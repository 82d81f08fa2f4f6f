/*
 * Opens a picture dialog for each promotional gift that has a picture address. It calls inject(),
 * so it has to run in an injection context.
 */
import { inject } from '@angular/core';
import { GiftService } from '../../../platform/account/gift.service';
import { ModalsHelperService } from '../../../shared/dialogs/modals-helper.service';

/** Shows the picture of each promotional gift that the player gets. */
export function showPromotions(): void {
  const modalsHelperService = inject(ModalsHelperService);
  inject(GiftService)
    .getGiftsPromoAsObservable()
    .subscribe(({ promoUrl, targetUrl, name }) => {
      if (!promoUrl) return;
      // Not awaited, so the next gift does not wait for this dialog.
      void modalsHelperService.openPromoImage({
        promoUrl,
        targetUrl: targetUrl ?? undefined,
        name,
      });
    });
}
