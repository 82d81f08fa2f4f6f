import { Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { SearchComponent } from '../../../shared/search/search.component';
import { ResultsHelperService } from '../../state/results-helper.service';
import { ResultsDateComponent } from './results-date.component';
import { ResultsTabsComponent } from './results-tabs.component';

/** What the results page of the phone shows: which matches, of which day and sport. */
@Component({
  selector: 'tq-results-filter-mob',
  templateUrl: './results-filter-mob.component.html',
  styleUrls: ['./choice-box.css', './results-filter-mob.component.css'],
  imports: [ResultsDateComponent, ResultsTabsComponent, SearchComponent, TranslatePipe],
})
export class ResultsFilterMobComponent {
  private readonly dialogService = inject(DialogService);
  private readonly translationsService = inject(TranslationsService);
  protected readonly resultsHelperService = inject(ResultsHelperService);

  protected readonly isSearchOpen = signal(false);

  constructor() {
    // The new search box is empty, so an earlier search must not go on.
    void this.resultsHelperService.updateSearchTerm('');
  }

  protected getShortName(sport: string): string {
    return this.translationsService.getShortName(sport) || sport;
  }

  protected async openSportsList(): Promise<void> {
    const file = import('../../../shared/sport-chips/sport-categories-modal.component');
    const sports = [...(this.resultsHelperService.getShownResults()?.keys() ?? [])];
    const dialog = await this.dialogService.openDialog({
      component: file.then((loaded) => loaded.SportCategoriesModalComponent),
      componentProps: {
        sports: sports.map((id) => ({ id, name: this.getShortName(id) })),
        selected: this.resultsHelperService.getSelectedSportAsValue(),
      },
      cssClass: 'popup-modal sport-list-popup-modal',
    });
    const { data } = await dialog.onDidDismiss<string>();
    if (data) this.resultsHelperService.updateSelectedSport(data);
  }
}
