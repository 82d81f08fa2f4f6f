import {
  afterRenderEffect,
  computed,
  DestroyRef,
  inject,
  Service,
  Signal,
  signal,
  untracked,
} from '@angular/core';
import { NavigationEnd, NavigationStart, Router } from '@angular/router';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { firstRowsOf, ROWS_PER_FRAME } from '../../../shared/scrolling/first-rows';
import { ResultsAddressService } from '../../state/results-address.service';
import { ResultsHelperService } from '../../state/results-helper.service';

/** How far the player has come in a list. */
interface ListPlace {
  list: string;
  rows: number;
  top: number;
}

interface ListPage {
  /** What scrolls the list. Undefined until it is drawn. */
  area: Signal<HTMLElement | undefined>;
}

/**
 * Where the player stands in the list of results. A new list begins at its top; one to which he goes back or
 * forward stands where he left it.
 */
@Service()
export class ListPlaceService {
  private readonly resultsAddressService = inject(ResultsAddressService);
  private readonly resultsHelperService = inject(ResultsHelperService);
  private readonly router = inject(Router);
  private readonly viewTypeService = inject(ViewTypeService);

  private readonly page = signal<ListPage | undefined>(undefined);
  private readonly list = computed(() => {
    const results = this.resultsHelperService;
    return JSON.stringify([
      results.getSelectedDateAsValue(),
      results.getSelectedSportAsValue(),
      results.getResultsSortAsValue(),
      results.getSortAsValue(),
      results.getSearchTermAsValue(),
    ]);
  });
  /** The places that the player has left, by the address of the page. */
  private readonly left = new Map<string, ListPlace>();
  private returnedTo: ListPlace | undefined;

  /** The number of rows that the list adds when the player comes near its end. */
  readonly step = computed(() => (this.viewTypeService.isViewTypeDesktop() ? 50 : 11));
  /** The number of rows that the list draws. */
  readonly rows = firstRowsOf(
    () => [this.list(), this.page()],
    this.step,
    ROWS_PER_FRAME,
    () => this.findPlace()?.rows ?? ROWS_PER_FRAME,
  );

  constructor() {
    this.router.events.subscribe((event) => {
      if (!this.resultsAddressService.isOpen()) return;
      if (event instanceof NavigationStart) this.leave();
      if (event instanceof NavigationEnd) {
        const isReturn = this.router.currentNavigation()?.trigger === 'popstate';
        this.returnedTo = isReturn ? this.left.get(this.router.url) : undefined;
      }
    });
    afterRenderEffect(() => {
      const area = this.page()?.area();
      this.list();
      if (area) area.scrollTop = untracked(() => this.findPlace())?.top ?? 0;
    });
  }

  /** Called by each new page. */
  follow(page: ListPage): void {
    this.page.set(page);
    inject(DestroyRef).onDestroy(() => {
      this.page.update((newest) => (newest === page ? undefined : newest));
    });
  }

  private leave(): void {
    const top = this.page()?.area()?.scrollTop;
    if (top === undefined) return;
    this.left.set(this.router.url, { list: this.list(), rows: this.rows(), top });
  }

  private findPlace(): ListPlace | undefined {
    return this.returnedTo?.list === this.list() ? this.returnedTo : undefined;
  }
}
