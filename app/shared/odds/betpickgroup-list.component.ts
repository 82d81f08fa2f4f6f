import { Component, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { getGroupName } from '../../platform/offer/display-text';
import type { BetPickGroup } from '../../platform/offer/offer-records';
import { DialogTitleComponent } from '../dialogs/dialog-title/dialog-title.component';

/** A dialog with all market groups that a list can show. It closes with the chosen one. */
@Component({
  selector: 'tq-betpickgroup-list',
  template: `
    <tq-dialog-title [heading]="'choose_game' | translate" />
    <div class="scroll-y" role="radiogroup" [attr.aria-label]="'choose_game' | translate">
      @for (group of groups(); track group.column) {
        @let isSelected = group.column === selected()?.column;
        <button
          type="button"
          role="radio"
          class="radio-row"
          [class.selected]="isSelected"
          [attr.aria-checked]="isSelected"
          (click)="choose(group)"
        >
          {{ getGroupName(group) }}
        </button>
      }
    </div>
  `,
  styles: `
    button {
      width: 100%;
      text-align: left;
    }
  `,
  imports: [DialogTitleComponent, TranslatePipe],
})
export class BetpickgroupListComponent {
  private readonly dialog = inject(IonModalToken);

  readonly groups = input.required<BetPickGroup[]>();
  readonly selected = input<BetPickGroup>();

  protected readonly getGroupName = getGroupName;

  protected choose(group: BetPickGroup): void {
    void this.dialog.dismiss(group);
  }
}
