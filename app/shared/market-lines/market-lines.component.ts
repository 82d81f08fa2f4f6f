import { Component, inject, input, model } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { DialogService } from '../dialogs/dialog.service';
import { ArrowsComponent } from '../scrolling/arrows.component';
import { HorizontalScrollDirective } from '../scrolling/horizontal-scroll.directive';

/** A tab of a match page. */
export interface MarketLine {
  code: number;
  name: string;
}

/** Chooses which markets of a match are shown: the player's favourites, or those of one tab. */
@Component({
  selector: 'tq-market-lines, tq-live-bets-special-filter',
  templateUrl: './market-lines.component.html',
  styleUrl: './market-lines.component.css',
  imports: [ArrowsComponent, HorizontalScrollDirective, TranslatePipe],
  host: { '[class.desktop]': 'viewTypeService.isViewTypeDesktop()' },
})
export class MarketLinesComponent {
  private readonly dialogService = inject(DialogService);
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly lines = input.required<MarketLine[]>();
  readonly selectedLine = model.required<number>();
  /** Shows the tab with the player's favourite markets. */
  readonly hasFavorites = input(true);
  /** Shows a button that opens a list of all tabs. The phone always has it. */
  readonly hasChooser = input(false);
  /** The operator's own styles know the list of tabs by this class. */
  readonly dialogClass = input('popup-modal--bet-pick-group-list');
  readonly favoritesDisabled = input(false);
  readonly favorites = model(false);

  protected async openChooser(): Promise<void> {
    const dialog = await this.dialogService.openDialog({
      component: import('./game-bets-modal.component').then((file) => file.GameBetsModalComponent),
      componentProps: { fullLines: this.lines(), selectedLine: this.selectedLine() },
      cssClass: `popup-modal ${this.dialogClass()}`,
    });
    const { data } = await dialog.onDidDismiss<number>();
    if (data !== undefined) this.selectedLine.set(data);
  }
}
