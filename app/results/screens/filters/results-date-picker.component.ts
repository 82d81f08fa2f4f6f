import { Component, ElementRef, inject, input } from '@angular/core';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { toLocalDay } from '../../../platform/base/local-time';
import { daysAgo, RESULT_DAYS_BACK, toDateLocale } from '../../state/result-days';

/** Chooses one of the days that have results. */
@Component({
  selector: 'tq-results-date-picker',
  template: `
    <ion-datetime
      [id]="isWheel() ? 'results-datepicker' : 'results-datepicker-desk'"
      presentation="date"
      size="cover"
      [preferWheel]="isWheel()"
      [showDefaultButtons]="isWheel()"
      [doneText]="'global.confirm' | translate"
      [cancelText]="'global.cancel' | translate"
      [firstDayOfWeek]="1"
      [locale]="locale"
      [min]="minDate"
      [max]="today"
      [value]="value()"
      (ionChange)="take($event.detail.value)"
      (ionCancel)="close()"
    />
  `,
  styles: `
    ion-datetime {
      --background-rgb: var(--ion-background-color-rgb);
      /* The names of the weekdays, which the kit writes too faintly. */
      --ion-color-step-300: var(--ink-muted);
      --ion-text-color-step-700: var(--ink-muted);
    }
  `,
  imports: [IonDatetime, TranslatePipe],
})
export class ResultsDatePickerComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly isWheel = input.required<boolean>();
  /** "yyyy-MM-dd" */
  readonly value = input.required<string>();
  readonly pick = input.required<(date: Date) => void>();

  protected readonly today = toLocalDay(daysAgo(0));
  protected readonly minDate = toLocalDay(daysAgo(RESULT_DAYS_BACK));
  protected readonly locale = toDateLocale(inject(TranslateService).getCurrentLang());

  protected take(value: string | string[] | null | undefined): void {
    const [year, month, day] = String(value).slice(0, 10).split('-').map(Number);
    if (day) this.pick()(new Date(year, month - 1, day));
    this.close();
  }

  protected close(): void {
    void this.element.closest<HTMLIonModalElement>('ion-modal, ion-popover')?.dismiss();
  }
}
