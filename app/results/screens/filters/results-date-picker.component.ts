import { Component, CUSTOM_ELEMENTS_SCHEMA, ElementRef, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import type { DatetimeChangeEventDetail } from '@ionic/core';
import { defineCustomElement } from '@ionic/core/components/ion-datetime.js';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { toDateLocale, toLocalDay } from '../../../platform/base/figures/local-time';
import { nameWheels } from '../../../shared/pickers/name-wheels';
import { daysAgo, RESULT_DAYS_BACK } from '../../state/result-days';

// `IonDatetime` would put Angular's forms into the first download of every page.
defineCustomElement();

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
      (ionChange)="take($event)"
      (ionCancel)="close()"
    />
  `,
  styles: `
    ion-datetime {
      /* The names of the weekdays, which the kit writes too faintly. */
      --ion-color-step-300: var(--ink-muted);
      --ion-text-color-step-700: var(--ink-muted);
    }
    ion-datetime::part(calendar-day) {
      flex: none;
      width: var(--icon-btn);
      min-width: 0;
      height: var(--icon-btn);
      font-size: var(--fs-16);
    }
    ion-datetime::part(navigation-button) {
      min-width: var(--icon-btn);
    }
  `,
  imports: [TranslatePipe],
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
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

  constructor() {
    // The calendar of the desktop stands in a popover, and has no wheels.
    const dialog = inject(IonModalToken, { optional: true });
    if (dialog) nameWheels(dialog, this.locale);
  }

  protected take({ detail }: CustomEvent<DatetimeChangeEventDetail>): void {
    const [year, month, day] = String(detail.value).slice(0, 10).split('-').map(Number);
    if (day) this.pick()(new Date(year, month - 1, day));
    this.close();
  }

  protected close(): void {
    void this.element.closest<HTMLIonModalElement>('ion-modal, ion-popover')?.dismiss();
  }
}
