import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { getGroupName } from '../../platform/offer/display-text';
import type { BetPickGroup } from '../../platform/offer/offer-records';
import { DialogTitleComponent } from '../dialogs/dialog-title/dialog-title.component';
import { NamedPlaceComponent } from '../named-place.component';

/** A dialog with all market groups that a list can show. It closes with the chosen one. */
@Component({
  selector: 'tq-betpickgroup-list',
  template: `
    @if (isForHighlights()) {
      <tq-highlights-bet-pick-group-list>
        <ng-container [ngTemplateOutlet]="content" />
      </tq-highlights-bet-pick-group-list>
    } @else {
      <ng-container [ngTemplateOutlet]="content" />
    }
    <ng-template #content>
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
    </ng-template>
  `,
  styles: `
    button {
      width: 100%;
      text-align: left;
    }
  `,
  imports: [DialogTitleComponent, NamedPlaceComponent, NgTemplateOutlet, TranslatePipe],
})
export class BetpickgroupListComponent {
  private readonly dialog = inject(IonModalToken);

  readonly groups = input.required<BetPickGroup[]>();
  readonly selected = input<BetPickGroup>();
  readonly isForHighlights = input(false);

  protected readonly getGroupName = getGroupName;

  protected choose(group: BetPickGroup): void {
    void this.dialog.dismiss(group);
  }
}
