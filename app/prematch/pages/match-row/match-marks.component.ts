import { Component, inject, input } from '@angular/core';
import { getMatchName } from '../../../platform/offer/display-text';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import type { MatchRow } from './match-row';
import { MatchTextsService } from './match-texts.service';

/**
 * The marks at the end of a row's first line. Only matches that have notes or better odds, or are on the
 * ticket, need them.
 */
@Component({
  selector: 'tq-match-marks',
  template: `
    @if (row().hasBonusOdds()) {
      <i
        class="icon-bonus"
        role="img"
        [title]="texts.bonus()"
        [attr.aria-label]="texts.bonus()"
      ></i>
    }
    @if (row().followed.isOnTicket()) {
      <span class="dot">•</span>
      <i class="check-mark-circle" aria-hidden="true"></i>
    }
    @if (row().hasNotes()) {
      <button
        type="button"
        class="star"
        [attr.aria-label]="texts.notes() + ': ' + getMatchName(row().followed.details())"
        (click)="presentPopover($event)"
      >
        <i class="icon-info" aria-hidden="true"></i>
      </button>
    }
  `,
})
export class MatchMarksComponent {
  private readonly dialogService = inject(DialogService);
  protected readonly texts = inject(MatchTextsService);

  readonly row = input.required<MatchRow>();

  protected readonly getMatchName = getMatchName;

  protected presentPopover(event: Event): void {
    const { leagueInfo, matchInfo } = this.row().followed.details() ?? {};
    const file = import('../match-info/popover.component');
    void this.dialogService.openPopover({
      component: file.then(({ PopoverComponent }) => PopoverComponent),
      componentProps: { leagueInfo: leagueInfo?.trim() ?? '', matchInfo: matchInfo?.trim() ?? '' },
      htmlAttributes: { 'aria-label': String(this.texts.notes()) },
      event,
      translucent: true,
    });
  }
}
