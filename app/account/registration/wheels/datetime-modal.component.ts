import { Component, CUSTOM_ELEMENTS_SCHEMA, effect, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import type { DatetimeChangeEventDetail } from '@ionic/core';
import { defineCustomElement } from '@ionic/core/components/ion-datetime.js';
import { TranslateService } from '@ngx-translate/core';
import { toDateLocale } from '../../../platform/base/figures/local-time';
import { closeOnLogout } from '../../../shared/dialogs/close-on-logout';
import { nameDialog } from '../../../shared/dialogs/name-dialog';
import { nameWheels } from '../../../shared/pickers/name-wheels';
import { WheelBarComponent } from './wheel-bar.component';

defineCustomElement();

/** A wheel for a date. The dialog returns it as "yyyy-MM-dd", or nothing when the wheel was not turned. */
@Component({
  selector: 'tq-datetime-modal',
  template: `
    <tq-wheel-bar (confirm)="confirm()" (leave)="leave()" />
    <ion-datetime
      presentation="date"
      [preferWheel]="true"
      size="cover"
      min="1900-01-01"
      [locale]="locale"
      (ionChange)="take($event)"
    />
  `,
  imports: [WheelBarComponent],
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
})
export class DatetimeModalComponent {
  private readonly dialog = inject(IonModalToken);
  private chosen: string | undefined;

  /** Names the dialog for assistive technology. */
  readonly title = input('');
  /** The result when the wheel is not turned. */
  readonly datetime = input<string>();

  protected readonly locale = toDateLocale(inject(TranslateService).getCurrentLang());

  constructor() {
    closeOnLogout();
    effect(() => nameDialog(this.dialog, this.title()));
    nameWheels(this.dialog, this.locale);
  }

  protected take({ detail }: CustomEvent<DatetimeChangeEventDetail>): void {
    this.chosen = String(detail.value).split('T')[0];
  }

  protected confirm(): void {
    void this.dialog.dismiss(this.chosen ?? this.datetime());
  }

  protected leave(): void {
    void this.dialog.dismiss();
  }
}
