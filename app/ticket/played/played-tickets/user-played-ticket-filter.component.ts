import { Component, computed, inject, input, output, signal } from '@angular/core';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { FilterChoiceComponent } from '../../../shared/filter-bar/filter-choice.component';
import { PagerComponent } from '../../../shared/filter-bar/pager.component';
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
  styleUrl: '../../../shared/filter-bar/filter-bar.css',
  imports: [FilterChoiceComponent, PagerComponent],
})
export class UserPlayedTicketFilterComponent {
  private readonly viewTypeService = inject(ViewTypeService);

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

  updateFilter(
    typeFilter: TypeFilter,
    timeFilter: TimeFilter | null,
    nextClicked?: number,
    page?: number,
  ): void {
    this.announce({ typeFilter, timeFilter, nextClicked: nextClicked || 0, page: page || 1 });
  }

  protected increasePage(): void {
    if (this.hasNext()) this.turnPage(1);
  }

  protected decreasePage(): void {
    if (this.hasPrev()) this.turnPage(-1);
  }

  protected chooseType({ value }: { value: TypeFilter }): void {
    this.updateFilter(value, this.timeFilter());
  }

  protected chooseTime({ value }: { value: TimeFilter }): void {
    this.updateFilter(this.typeFilter(), value);
  }

  private turnPage(nextClicked: 1 | -1): void {
    if (this.loading()) return;
    this.announce({ ...this.filter(), nextClicked, page: this.filter().page + nextClicked });
  }

  private announce(filter: PlayedTicketsFilterChange): void {
    this.filter.set(filter);
    this.ticketsFilterChanged.emit(filter);
  }
}
