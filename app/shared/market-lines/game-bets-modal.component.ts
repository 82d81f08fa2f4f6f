import { Component, inject, input, linkedSignal } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '../dialogs/dialog-title/dialog-title.component';
import type { MarketLine } from './market-lines.component';

/** The dialog stays a moment longer, so that the player sees his choice. */
const CLOSE_DELAY_MS = 150;

/** A dialog that lists the lines of a match page. It returns the code of the chosen line. */
@Component({
  selector: 'tq-game-bets-modal',
  template: `
    <tq-dialog-title [heading]="'choose_game' | translate" />
    <ul class="scroll-y">
      @for (line of fullLines(); track line.code) {
        <li>
          <button
            type="button"
            class="radio-row"
            [class.selected]="line.code === chosen()"
            [attr.aria-current]="line.code === chosen()"
            (click)="choose(line.code)"
          >
            {{ line.name | translate }}
          </button>
        </li>
      }
    </ul>
  `,
  styleUrl: './game-bets-modal.component.css',
  imports: [DialogTitleComponent, TranslatePipe],
})
export class GameBetsModalComponent {
  private readonly dialog = inject(IonModalToken);

  readonly fullLines = input.required<MarketLine[]>();
  readonly selectedLine = input<number>();

  protected readonly chosen = linkedSignal(this.selectedLine);

  protected choose(code: number): void {
    this.chosen.set(code);
    setTimeout(() => void this.dialog.dismiss(code), CLOSE_DELAY_MS);
  }
}
