import { Component, computed, inject, signal } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { jackpotLevels } from '../../platform/casino/jackpot-records';
import { nameDialog } from '../../shared/dialogs/name-dialog';
import { WinnersJackpotListComponent } from './winners-jackpot-list.component';

/** The winners of the operator's jackpot, one level at a time. */
@Component({
  selector: 'tq-winners',
  template: `
    <div class="head">
      <img src="/assets/casino/jackpot-logo.svg" [alt]="'jackpot.name' | translate" />
      <button
        type="button"
        class="icon-btn"
        [attr.aria-label]="'global.close' | translate"
        (click)="close()"
      >
        <i class="icon-close" aria-hidden="true"></i>
      </button>
    </div>
    <div class="turn" [class]="level()">
      <button
        type="button"
        class="icon-btn"
        [attr.aria-label]="'global.back' | translate"
        (click)="step(-1)"
      >
        <i class="icon-default-l icon-arrow-left" aria-hidden="true"></i>
      </button>
      <span aria-live="polite">
        <i class="coin" aria-hidden="true"></i>
        {{ 'jackpot.' + level().toLowerCase() | translate }}
      </span>
      <button
        type="button"
        class="icon-btn"
        [attr.aria-label]="'global.next' | translate"
        (click)="step(1)"
      >
        <i class="icon-default-l icon-arrow-right" aria-hidden="true"></i>
      </button>
    </div>
    <tq-winners-jackpot-list [level]="level()" />
  `,
  styleUrls: ['./jackpots.css', './winners.component.css'],
  imports: [TranslatePipe, WinnersJackpotListComponent],
})
export class WinnersComponent {
  private readonly dialog = inject(IonModalToken);
  private readonly place = signal(0);

  protected readonly level = computed(() => jackpotLevels[this.place()]);

  constructor() {
    nameDialog(this.dialog, 'Jackpot');
  }

  protected step(by: number): void {
    this.place.update((place) => (place + by + jackpotLevels.length) % jackpotLevels.length);
  }

  protected close(): void {
    void this.dialog.dismiss();
  }
}
