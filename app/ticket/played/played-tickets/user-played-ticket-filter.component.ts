import { Component, computed, inject, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../../platform/base/view-type.service';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import {
  FilterOption,
  PopoverModalComponent,
} from '../../../shared/dialogs/popover-modal/popover-modal.component';
import {
  PlayedTicketsFilterChange,
  TimeFilter,
  timeOptions,
  TypeFilter,
  typeOptions,
} from './ticket-filters';

/** Chooses which of the player's tickets are listed, and turns the pages. */
@Component({
  selector: 'tq-user-played-ticket-filter',
  templateUrl: './user-played-ticket-filter.component.html',
  styleUrl: './user-played-ticket-filter.component.css',
  imports: [TranslatePipe],
})
export class UserPlayedTicketFilterComponent {
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly dialogService = inject(DialogService);

  readonly hasNext = input(false);
  readonly hasPrev = input(false);
  readonly loading = input(false);
  readonly showTimeFilter = input(true);
  readonly ticketsFilterChanged = output<PlayedTicketsFilterChange>();

  protected readonly typeOptions = typeOptions;
  protected readonly timeOptions = timeOptions;
  private readonly filter = signal<PlayedTicketsFilterChange>({
    typeFilter: 'ALL',
    timeFilter: 'today',
    nextClicked: 0,
    page: 1,
  });
  readonly typeFilter = computed(() => this.filter().typeFilter);
  readonly timeFilter = computed(() => this.filter().timeFilter);
  protected readonly hasButtons = computed(
    () => this.showTimeFilter() && this.viewTypeService.isViewTypeDesktop(),
  );
  protected readonly typeLabel = computed(() => labelOf(typeOptions, this.typeFilter()));
  protected readonly timeLabel = computed(() => labelOf(timeOptions, this.timeFilter()));

  updateFilter(
    typeFilter: TypeFilter,
    timeFilter: TimeFilter | null,
    nextClicked?: number,
    page?: number,
  ): void {
    this.announce({ typeFilter, timeFilter, nextClicked: nextClicked || 0, page: page || 1 });
  }

  protected incresePage(): void {
    if (this.hasNext()) this.turnPage(1);
  }

  protected decresePage(): void {
    if (this.hasPrev()) this.turnPage(-1);
  }

  protected async chooseType(): Promise<void> {
    const side = this.showTimeFilter() ? 'left' : 'left status--filter-selection';
    const chosen = await this.choose(typeOptions, this.typeFilter(), side);
    if (chosen) this.updateFilter(chosen, this.timeFilter());
  }

  protected async chooseTime(): Promise<void> {
    const chosen = await this.choose(timeOptions, this.timeFilter(), 'right');
    if (chosen) this.updateFilter(this.typeFilter(), chosen);
  }

  private turnPage(nextClicked: 1 | -1): void {
    if (this.loading()) return;
    this.announce({ ...this.filter(), nextClicked, page: this.filter().page + nextClicked });
  }

  private announce(filter: PlayedTicketsFilterChange): void {
    this.filter.set(filter);
    this.ticketsFilterChanged.emit(filter);
  }

  private async choose<T>(
    options: (FilterOption & { value: T })[],
    selectedLine: unknown,
    side: string,
  ): Promise<T | undefined> {
    const dialog = await this.dialogService.openDialog({
      component: PopoverModalComponent,
      componentProps: { typeOptions: options, selectedLine },
      cssClass: `custom-modal--filter-select ${side}`,
    });
    return (await dialog.onDidDismiss<T>()).data;
  }
}

function labelOf(options: FilterOption[], chosen: unknown): string {
  return (options.find(({ value }) => value === chosen) ?? options[0]).label;
}
