import { inject, Service } from '@angular/core';
import { textOf } from '../../platform/base/configuration/settings';
import { MatchStatisticService } from '../../platform/offer/match-statistic.service';
import type { PrematchMatch } from '../../platform/offer/offer-records';
import { DialogService } from '../../shared/dialogs/dialog.service';

/** Statistics of a match, from the outside page that the operator names. */
@Service()
export class PrematchStatisticService {
  private readonly matchStatisticService = inject(MatchStatisticService);
  private readonly dialogService = inject(DialogService);

  private readonly statType = textOf('externalLinks.statisticsType');
  private readonly statistics = textOf('externalLinks.statistics');

  readonly showStatisticButton = Boolean(this.statType && this.statistics);

  async openMatchStatisticModal(match: PrematchMatch | undefined): Promise<void> {
    const url = match && this.matchStatisticService.getBRMatchStatisticUrl(match);
    if (url) await this.statisticModal(url);
  }

  private async statisticModal(url: string): Promise<void> {
    await this.dialogService.openDialog({
      component: import('../pages/match-statistic/match-statistic.component').then(
        (file) => file.MatchStatisticComponent,
      ),
      componentProps: { url },
      cssClass: 'modal-wrapper-statistic',
      backdropDismiss: true,
    });
  }
}
