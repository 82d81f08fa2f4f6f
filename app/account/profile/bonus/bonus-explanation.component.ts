import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { FreeBetBonus } from '../../../platform/account/balance-records';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { UserBonusInfoComponent } from './user-bonus-info.component';

/** The "i" beside a bonus. What it asks of the player is too long to stand on a page. */
@Component({
  selector: 'tq-bonus-explanation',
  template: `
    <button
      type="button"
      class="star"
      [attr.aria-label]="'global.more-info' | translate"
      (click)="showFreeBetInfo()"
    >
      <i class="icon-default-sm icon-info" aria-hidden="true"></i>
    </button>
  `,
  styles: `
    :host {
      display: inline-flex;
      color: var(--ink-muted);
    }
  `,
  imports: [TranslatePipe],
})
export class BonusExplanationComponent {
  private readonly dialogService = inject(DialogService);

  /** Without a bonus, the dialog explains how bonuses work in general. */
  readonly bonus = input<FreeBetBonus>();

  protected showFreeBetInfo(): void {
    const bonus = this.bonus();
    void this.dialogService.openDialog({
      component: UserBonusInfoComponent,
      componentProps: bonus ? { freebetBonusInfo: bonus } : { generalInfo: true },
      cssClass: 'custom-modal',
    });
  }
}
