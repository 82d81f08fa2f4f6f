import { Component, computed, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { toClockTime, toDayAndMonth } from '../../../../platform/local-time';
import { TranslationsService } from '../../../../platform/start-up/translations.service';
import { ViewTypeService } from '../../../../platform/start-up/view-type.service';
import { KioskHandlerService } from '../../../../shared/kiosk/kiosk-handler.service';
import { MarketLinesComponent } from '../../../../shared/market-lines/market-lines.component';
import { PLAYERS_LINE, PrematchSpecialService } from '../../../state/prematch-special.service';

/** Who plays and when, and the choice of markets. */
@Component({
  selector: 'tq-prematch-special-info',
  templateUrl: './prematch-special-info.component.html',
  styleUrls: ['../../../../shared/odds/board.css', './prematch-special-info.component.css'],
  imports: [MarketLinesComponent, TranslatePipe],
  host: { '[class.desktop]': 'viewTypeService.isViewTypeDesktop()' },
})
export class PrematchSpecialInfoComponent {
  private readonly navController = inject(NavController);
  private readonly translateService = inject(TranslateService);
  private readonly translationsService = inject(TranslationsService);
  protected readonly prematchSpecialService = inject(PrematchSpecialService);
  protected readonly viewTypeService = inject(ViewTypeService);
  protected readonly isKioskMode = inject(KioskHandlerService).isKioskMode();
  protected readonly playersLine = PLAYERS_LINE;

  /** Leaves more room for the markets. */
  readonly resizeHeader = input(false);

  protected readonly match = computed(() => this.prematchSpecialService.getPrematch());
  protected readonly kickOff = computed(() => {
    const moment = this.match()?.kickOffTime ?? 0;
    const year = String(new Date(moment).getFullYear()).slice(-2);
    return { day: `${toDayAndMonth(moment)}/${year}`, time: toClockTime(moment) };
  });
  protected readonly sportName = computed(() =>
    this.translationsService.getSportName(this.match()?.sport ?? ''),
  );
  protected readonly lines = computed(() => {
    const lines = this.prematchSpecialService.getLines();
    if (!this.match()?.superMatch) return lines;
    const name = String(this.translateService.instant('betLines.players'));
    return [...lines, { code: PLAYERS_LINE, name }];
  });

  protected back(): void {
    this.navController.back();
  }
}
