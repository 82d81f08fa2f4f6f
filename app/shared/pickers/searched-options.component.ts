import { Component, computed, ElementRef, inject, input, OnInit, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { debounceTime, Subject } from 'rxjs';
import { compareNames } from '../../platform/base/page/compare-names';
import { UrlPipe } from '../../platform/base/page/url.pipe';
import { FirstFieldDirective } from '../dialogs/first-field.directive';
import type { FilterOption } from '../dialogs/popover-modal/popover-modal.component';
import { firstRowsOf } from '../scrolling/first-rows';
import { MoreRowsComponent } from '../scrolling/more-rows.component';

const typingPauseMs = 250;
/** More than the highest list shows, because it keeps the height that it has at first. */
const ROWS_PER_STEP = 30;
const steps: Partial<Record<string, number>> = {
  ArrowDown: 1,
  ArrowRight: 1,
  ArrowUp: -1,
  ArrowLeft: -1,
};

const urlPipe = new UrlPipe();
const toWords = (text: string): string[] => urlPipe.transform(text).split('-');

/** A search field and below it the options that it leaves, by letter. */
@Component({
  selector: 'tq-searched-options',
  templateUrl: './searched-options.component.html',
  styleUrls: ['../fields/radio-row.css', './searched-options.component.css'],
  host: {
    '(keydown)': 'moveFocus($event)',
    // The list may stand in a form, which Enter would send.
    '(keydown.enter)': '$event.preventDefault()',
  },
  imports: [FirstFieldDirective, MoreRowsComponent, TranslatePipe],
})
export class SearchedOptionsComponent implements OnInit {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** The list is sorted in place when it is first shown. A later one keeps its order. */
  readonly options = input.required<FilterOption[]>();
  readonly selected = input<unknown>();
  /** Names the list for assistive technology. */
  readonly listName = input('');
  /** Emits with every tap, also on the option that is already selected. */
  readonly chosen = output<unknown>();

  protected readonly queries = new Subject<string>();
  private readonly query = toSignal(this.queries.pipe(debounceTime(typingPauseMs)), {
    initialValue: '',
  });
  protected readonly shown = computed(() => {
    const query = toWords(this.query());
    return this.options().filter(({ label }) => {
      const words = toWords(label);
      return query.every((part) => words.some((word) => word.includes(part)));
    });
  });

  private readonly selectedPlace = computed(() =>
    this.shown().findIndex(({ value }) => value === this.selected()),
  );
  protected readonly rowsPerStep = ROWS_PER_STEP;
  /** The selected option is always among them, because the Tab key leads to it. */
  protected readonly drawn = firstRowsOf(
    this.query,
    () => Math.max(ROWS_PER_STEP, this.selectedPlace() + 1),
    ROWS_PER_STEP,
  );

  ngOnInit(): void {
    this.options().sort((one, other) => compareNames(one.label, other.label));
  }

  protected startsLetter(place: number): boolean {
    const [before, option] = [this.shown()[place - 1], this.shown()[place]];
    return before?.label.charAt(0) !== option.label.charAt(0);
  }

  /** Otherwise the field would move while the player types: a dialog stands in the middle of the screen. */
  protected keepHeight(list: HTMLElement): void {
    list.style.flexBasis = `${list.offsetHeight}px`;
  }

  /**
   * The arrow keys only move the focus, where the browser would also choose: the first choice may close the
   * list. Enter and the space bar choose.
   */
  protected moveFocus(event: KeyboardEvent): void {
    const [field, ...radios] = this.element.querySelectorAll('input');
    const step = steps[event.key];
    // In the search field the other arrow keys move the cursor.
    if (!step || (event.target === field && event.key !== 'ArrowDown')) return;
    event.preventDefault();
    const place = radios.findIndex((radio) => radio === event.target);
    radios[place + step]?.focus();
  }
}
