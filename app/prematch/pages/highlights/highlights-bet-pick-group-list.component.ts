import { Component, computed, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import type { BetPickGroup } from '../../../platform/offer/offer-records';
import { PrematchBetService } from '../../../platform/offer/prematch-bet.service';
import { DialogTitleComponent } from '../../../shared/dialogs/dialog-title/dialog-title.component';
import {
  HighlightListType,
  PrematchHighlightsService,
} from '../../state/prematch-highlights.service';

/** A dialog with all market groups that a list of highlights can show. */
@Component({
  selector: 'tq-highlights-bet-pick-group-list',
  template: `
    <tq-dialog-title [heading]="'choose_game' | translate" />
    <div class="scroll-y" role="radiogroup">
      @for (group of list().getAllBpgs(); track group.column) {
        @let isSelected = group.column === list().getSelectedBpgs()[0]?.column;
        <button
          type="button"
          role="radio"
          class="radio-row"
          [class.selected]="isSelected"
          [attr.aria-checked]="isSelected"
          (click)="submitLineChange(group)"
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
export class HighlightsBetPickGroupListComponent {
  private readonly dialog = inject(IonModalToken);
  private readonly prematchBetService = inject(PrematchBetService);
  private readonly prematchHighlightsService = inject(PrematchHighlightsService);

  readonly componentType = input.required<HighlightListType>();

  protected readonly list = computed(() =>
    this.prematchHighlightsService.getList(this.componentType()),
  );

  protected getGroupName({ name }: BetPickGroup): string {
    return this.prematchBetService.getBetPickOrGroupName(name, '1=1', '', '', '');
  }

  protected submitLineChange(group: BetPickGroup): void {
    this.list().updateSelectedBpgs([group]);
    void this.dialog.dismiss();
  }
}
