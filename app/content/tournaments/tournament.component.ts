/*
 * Draws one tournament, either as a card of the list or as the head of its own page, and lets
 * displayOrigin and the status choose the style classes. The status also picks both the label and
 * the moment of the time line, and these two have to agree. A click on the card leads to the
 * address that detailsPath builds, and the rules open in a dialog whose code is loaded on demand.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { CurrencyFormatPipe } from '../../platform/base/figures/currency-format.pipe';
import { formatCcy } from '../../platform/base/figures/format-ccy';
import { toFullTime } from '../../platform/base/figures/local-time';
import { NumberFormatPipe } from '../../platform/base/figures/number-format.pipe';
import { fillPath } from '../../platform/base/page/url-segment';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import type { Tournament } from '../../platform/casino/tournament';
import { ImageService } from '../../platform/content/image.service';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { takeOverClick } from '../../shared/links/take-over-click';
import { cssUrl } from '../../shared/markup/css-url';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';

/**
 * The keys are the statuses as the data has them, in capitals, not the lower-case form that the
 * style classes use.
 */
const timeLabels = {
  ANNOUNCE: 'tournament_starts',
  ACTIVE: 'tournament_ends',
  OVER: 'tournament_ended',
};

/** A tournament in the list, where the whole card leads to its page, or at the top of that page. */
@Component({
  selector: 'tq-tournament',
  templateUrl: './tournament.component.html',
  styleUrl: './tournament.component.css',
  host: {
    class: 'panel',
    '[class]': '"tournament--" + displayOrigin() + " tournament--status-" + status()',
    '[class.beside]': 'viewTypeService.isViewTypeMobile()',
  },
  imports: [CurrencyFormatPipe, NumberFormatPipe, TranslatePipe],
})
export class TournamentComponent {
  private readonly router = inject(Router);
  private readonly imageService = inject(ImageService);
  private readonly translateService = inject(TranslateService);
  private readonly dialogService = inject(DialogService);
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly tournament = input.required<Tournament>();
  readonly displayOrigin = input.required<'overview' | 'details'>();

  protected readonly formatCcy = formatCcy;
  /** As style classes and texts have it. */
  protected readonly status = computed(() => this.tournament().status.toLowerCase());
  protected readonly timeLabel = computed(() => timeLabels[this.tournament().status]);
  /**
   * Goes with timeLabels: an announced tournament shows its start, the others their end. An active
   * one that ends on 17 October 2026 at 13:00 gives '17.10.2026. 13:00' for the label
   * tournament_ends.
   */
  protected readonly time = computed(() => {
    const { status, endDateTime, iTournament } = this.tournament();
    return toFullTime(status === 'ANNOUNCE' ? iTournament.startDateTime : endDateTime);
  });
  /**
   * Without an image id there is no address to build, and undefined stands for no picture.
   */
  protected readonly picture = computed(() => {
    const { imageFileType, iTournament } = this.tournament();
    return iTournament.imageId
      ? cssUrl(this.imageService.getImageSrc(iTournament.imageId, imageFileType))
      : undefined;
  });

  protected detailsPath(): string {
    const tournamentId = this.tournament().iTournament.id;
    return fillPath(AppNavigationRoutes.TOURNAMENT, { tournamentId });
  }

  protected async openRulesModal(): Promise<void> {
    // A dialog that is already open is closed first and waited for, so that the rules take its
    // place instead of lying on top of it. When there is none, the optional call does nothing.
    await (await this.dialogService.getTopDialog())?.dismiss();
    const file = import('../pages/external-link/external-single-modal.component');
    await this.dialogService.openDialog({
      component: file.then(({ ExternalSingleModalComponent }) => ExternalSingleModalComponent),
      componentProps: {
        link: 'tournament-rules',
        url: this.tournament().iTournament.externalRulesURL,
      },
      cssClass: 'custom-modal tournement-rules-model',
      htmlAttributes: { 'aria-label': this.translateService.instant('tournament_rules') as string },
    });
  }

  /**
   * takeOverClick decides whether the app handles this click. Only then does the router go to the
   * details, without loading the whole app again.
   */
  protected openTournamentDetails(event: MouseEvent): void {
    if (takeOverClick(event)) void this.router.navigateByUrl(this.detailsPath());
  }
}
