import { Component, computed, inject, input, output } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { toDateLocale, toLocalDay } from '../../../platform/base/figures/local-time';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { fromDayText, toDayText } from '../../state/result-days';
import { ResultsHelperService } from '../../state/results-helper.service';

/** The day whose results are shown. A tap opens a calendar, or wheels on the phone. */
@Component({
  selector: 'tq-results-date',
  template: `
    <button
      type="button"
      id="open-modal"
      class="date-box"
      [class.date-box--icon]="isSmall()"
      [attr.aria-label]="('results.day' | translate) + ' ' + dateExample()"
      (click)="choose($event)"
    >
      <i class="icon-calendar" aria-hidden="true"></i>
      @if (!isSmall()) {
        <span class="ellipsis">{{ dateExample() }}</span>
      }
    </button>
  `,
  styleUrl: './choice-box.css',
  host: { '[class.small]': 'isSmall()' },
  imports: [TranslatePipe],
})
export class ResultsDateComponent {
  private readonly dialogService = inject(DialogService);
  private readonly resultsHelperService = inject(ResultsHelperService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly translateService = inject(TranslateService);

  /** Shows only the icon. */
  readonly isSmall = input(false);
  /** Emits after each choice, also of the day that is already shown. */
  readonly picked = output();

  private readonly day = computed(() =>
    fromDayText(this.resultsHelperService.getSelectedDateAsValue()),
  );
  protected readonly dateExample = computed(() => {
    const locale = toDateLocale(this.translateService.currentLang());
    return this.day().toLocaleDateString(locale, { dateStyle: 'medium' });
  });

  protected choose(event: Event): void {
    const isWheel = this.viewTypeService.isViewTypeMobile();
    const file = import('./results-date-picker.component');
    const options = {
      component: file.then((loaded) => loaded.ResultsDatePickerComponent),
      componentProps: {
        isWheel,
        value: toLocalDay(this.day()),
        pick: (date: Date) => this.take(date),
      },
      htmlAttributes: { 'aria-label': String(this.translateService.instant('results.choose_day')) },
    };
    if (isWheel) void this.dialogService.openDialog({ ...options, cssClass: 'popup-modal center' });
    else {
      void this.dialogService.openPopover({
        ...options,
        cssClass: 'date-time--modal',
        event,
        size: 'auto',
        side: 'bottom',
        alignment: 'start',
      });
    }
  }

  private take(date: Date): void {
    this.resultsHelperService.updateSelectedDate(toDayText(date));
    this.picked.emit();
  }
}
