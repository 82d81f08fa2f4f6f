import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { interval, map, merge, of, startWith, switchMap, timer } from 'rxjs';
import { jackpotLevels } from '../../platform/casino/jackpot-records';
import { jackpotAmounts } from './jackpot-amounts';
import { JackpotDigitsComponent } from './jackpot-digits.component';
import { JackpotHandlerService } from './jackpot-handler.service';

const turnMs = 5000;

/** The levels of the jackpot in turn, in the bar over a game. When somebody wins one, the bar says so. */
@Component({
  selector: 'tq-game-jackpot',
  template: `
    @if (win(); as win) {
      <span role="status" class="win" [class]="win">
        {{ 'jackpot.' + win.toLowerCase() | translate }} {{ 'casino.jackpotIs' | translate }}
        {{ 'casino.won' | translate }}
      </span>
    } @else if (level(); as level) {
      <span class="level" [class]="level.key">
        <i class="coin" aria-hidden="true"></i>
        <span class="name">{{ 'jackpot.' + level.key.toLowerCase() | translate }}</span>
        <tq-jackpot-digits [amount]="level.data.amount" />
      </span>
    }
  `,
  styleUrls: ['./jackpots.css', './game-jackpot.component.css'],
  imports: [JackpotDigitsComponent, TranslatePipe],
})
export class GameJackpotComponent {
  private readonly amounts = jackpotAmounts();
  private readonly turn = toSignal(
    interval(turnMs).pipe(
      map((count) => (count + 1) % jackpotLevels.length),
      startWith(0),
    ),
    { requireSync: true },
  );
  /** A level without an amount leaves its turn empty. */
  protected readonly level = computed(() =>
    this.amounts().find(({ key }) => key === jackpotLevels[this.turn()]),
  );
  /** The level that another player has just won. */
  protected readonly win = toSignal(
    inject(JackpotHandlerService).wins.pipe(
      switchMap(({ key }) => merge(of(key), timer(turnMs).pipe(map(() => undefined)))),
    ),
  );
}
