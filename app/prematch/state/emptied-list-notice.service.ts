import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { FilterParamsImplService } from '../../shared/offer/filter-params-impl.service';

const NOTICE_MS = 5000;

/** Tells the player why the page shows other matches than those that he has chosen. */
@Service()
export class EmptiedListNoticeService {
  private readonly dialogService = inject(DialogService);
  private readonly translateService = inject(TranslateService);
  private readonly filterParamsService = inject(FilterParamsImplService);

  tell(): void {
    const isFiltered = this.filterParamsService.isFiltered();
    const key = isFiltered ? 'offer.choice_filtered_out' : 'offer.choice_empty';
    const message = String(this.translateService.instant(key));
    void this.dialogService.openToast({ message, duration: NOTICE_MS });
  }
}
