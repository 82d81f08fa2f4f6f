import {
  ChangeDetectorRef,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  input,
  OnInit,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { debounceTime, skip, Subject } from 'rxjs';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { KioskHandlerService } from '../kiosk/kiosk-handler.service';
import { MatchSearchesToken, SearchArea } from './match-searches';

const typingPauseMs = 100;

/** Searches for matches: a button that opens into a field. */
@Component({
  selector: 'tq-search',
  templateUrl: './search.component.html',
  styleUrl: './search.component.css',
  imports: [TranslatePipe],
  host: {
    '[class.desktop]': 'viewTypeService.isViewTypeDesktop()',
    '[class.open]': 'showInput()',
  },
})
export class SearchComponent implements OnInit {
  private readonly changeDetector = inject(ChangeDetectorRef);
  private readonly destroyRef = inject(DestroyRef);
  private readonly matchSearches = inject(MatchSearchesToken);
  private readonly kioskHandlerService = inject(KioskHandlerService);
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly service = input.required<SearchArea>();
  readonly placeholder = input('');
  // eslint-disable-next-line @angular-eslint/no-output-native -- the name that pages know
  readonly toggle = output<boolean>();

  private readonly button = viewChild<ElementRef<HTMLElement>>('button');
  private readonly field = viewChild<ElementRef<HTMLInputElement>>('field');
  protected readonly texts = new Subject<string>();
  protected readonly showInput = signal(false);

  ngOnInit(): void {
    this.followToggleRequests();
    this.searchAfterTyping();
    if (this.kioskHandlerService.isKioskMode()) this.followKeyboardOfHost();
  }

  /** Opens the field, or closes it and ends the search. */
  toggleSearchMode(open: boolean): void {
    const field = this.field();
    if (field) field.nativeElement.value = '';
    this.showInput.set(open);
    this.toggle.emit(open);
    if (open) {
      this.focus(field);
      this.askForKeyboard('');
      return;
    }
    this.texts.next('');
    // At once: the next search would begin with the matches of this one.
    this.matchSearches.search(this.service(), '');
  }

  /** A terminal has no keyboard of its own. The program around the client (its host) shows one. */
  protected askForKeyboard(text: string): void {
    this.kioskHandlerService.sendOpenOfferSearchKeyboardMessageToKiosk(text);
  }

  protected close(): void {
    this.toggleSearchMode(false);
    this.focus(this.button());
  }

  private focus(element: ElementRef<HTMLElement> | undefined): void {
    if (!element) return;
    // The field must be drawn and get the focus within the tap: otherwise phones show no keyboard.
    this.changeDetector.detectChanges();
    element.nativeElement.focus();
  }

  /**
   * The latest request also counts for a search box created after it, which then opens or stays closed.
   */
  private followToggleRequests(): void {
    this.matchSearches.toggleRequests
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((open) => this.toggleSearchMode(open));
  }

  /** Also searches while the box is closed. */
  private followKeyboardOfHost(): void {
    this.kioskHandlerService
      .getSearchQueryObs()
      .pipe(skip(1), takeUntilDestroyed(this.destroyRef))
      .subscribe((text) => {
        const field = this.field();
        if (field) field.nativeElement.value = text;
        this.texts.next(text);
      });
  }

  private searchAfterTyping(): void {
    this.texts
      .pipe(debounceTime(typingPauseMs), takeUntilDestroyed(this.destroyRef))
      .subscribe((text) => this.matchSearches.search(this.service(), text));
  }
}
