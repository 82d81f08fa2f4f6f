import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { map, Observable, startWith, switchAll, timer } from 'rxjs';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { type JackpotLevel, jackpotLevels } from '../../platform/casino/jackpot-records';
import { amountsClass } from './amounts-class';
import { jackpotAmounts } from './jackpot-amounts';
import { JackpotDigitsComponent } from './jackpot-digits.component';
import { JackpotHandlerService } from './jackpot-handler.service';

const turnMs = 5000;

interface Turn {
  level?: JackpotLevel;
  /** The level that another player has just won. */
  win?: JackpotLevel;
}

/** The levels in turn, the highest first. */
const turnsAfter = (pauseMs: number): Observable<Turn> =>
  timer(pauseMs, turnMs).pipe(
    map((count) => ({ level: jackpotLevels[count % jackpotLevels.length] })),
  );

/** The levels of the jackpot in turn, in the bar over a game. When somebody wins one, the bar says so. */
@Component({
  selector: 'tq-game-jackpot',
  template: `
    @if (win(); as win) {
      <span
        role="status"
        [class]="'win ' + win + ' animated infinite pulse jackpot-type jackpot-type--' + win"
      >
        {{ 'jackpot.' + win.toLowerCase() | translate }} {{ 'casino.jackpotIs' | translate }}
        {{ 'casino.won' | translate }}
      </span>
    } @else if (level(); as level) {
      <span class="level" [class]="level.key">
        <i class="coin" [class]="tokenClass(level.key)" aria-hidden="true"></i>
        <span class="name">{{ 'jackpot.' + level.key.toLowerCase() | translate }}</span>
        <tq-jackpot-digits [class]="amountsClass" [amount]="level.data.amount" />
      </span>
    }
  `,
  styleUrls: ['./jackpots.css', './game-jackpot.component.css'],
  imports: [JackpotDigitsComponent, TranslatePipe],
})
export class GameJackpotComponent {
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly amounts = jackpotAmounts();
  private readonly turn = toSignal(
    inject(JackpotHandlerService).wins.pipe(
      map(({ key }) => turnsAfter(turnMs).pipe(startWith<Turn>({ win: key }))),
      startWith(turnsAfter(0)),
      switchAll(),
    ),
  );
  /** A level without an amount leaves its turn empty. */
  protected readonly level = computed(() =>
    this.amounts().find(({ key }) => key === this.turn()?.level),
  );
  protected readonly win = computed(() => this.turn()?.win);
  protected readonly amountsClass = amountsClass();

  protected tokenClass(key: JackpotLevel): string {
    const name = `jackpot-item--${key.toLowerCase()}-token`;
    return this.viewTypeService.isViewTypeDesktop()
      ? `${name} jackpot-desk-token`
      : `jackpot-item-token ${name}`;
  }
}
