import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { interval, scan, startWith, Subject, switchMap } from 'rxjs';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { formatCurrency } from '../../platform/base/figures/number-format';
import { EgtJackpotService } from '../../platform/casino/egt-jackpot.service';
import { gameProviders } from '../../platform/casino/game-providers';
import { egtAmounts } from '../jackpots/egt-amounts';
import { jackpotAmounts } from '../jackpots/jackpot-amounts';

const turnMs = 5000;
const egtTitle = gameProviders.EGT.jackpot.title;

/** The highest amounts that a game can win, in turn: of the operator's jackpot and of its provider's. */
@Component({
  selector: 'tq-jackpot-carousel-counter',
  template: `
    @let all = amounts();
    @if (all[turn() % all.length]; as amount) {
      @if (all.length > 1) {
        <button
          type="button"
          class="icon-btn"
          [attr.aria-label]="'jackpot.other' | translate"
          (click)="taps.next()"
        >
          <i class="icon-arrow-left" aria-hidden="true"></i>
        </button>
      }
      <span class="amount GOLD">
        <i [class]="amount.icon" aria-hidden="true"></i>
        <span>
          <small>{{ amount.name | translate }}</small>
          <b>{{ amount.text }}</b>
        </span>
      </span>
      @if (all.length > 1) {
        <button
          type="button"
          class="icon-btn"
          [attr.aria-label]="'jackpot.other' | translate"
          (click)="taps.next()"
        >
          <i class="icon-arrow-right" aria-hidden="true"></i>
        </button>
      }
    }
  `,
  styleUrls: ['../jackpots/jackpots.css', './jackpot-carousel-counter.component.css'],
  imports: [TranslatePipe],
})
export class JackpotCarouselCounterComponent {
  private readonly egtJackpotService = inject(EgtJackpotService);

  readonly usedInCasinoJackpot = input(false);
  readonly usedInEGTJackpot = input(false);

  private readonly casinoAmounts = jackpotAmounts();
  private readonly egtAmounts = egtAmounts();
  protected readonly amounts = computed(() => {
    const gold = this.casinoAmounts().find(({ key }) => key === 'GOLD')?.data.amount;
    const egt = this.egtAmounts().find(({ level }) => level === 'IV');
    return [
      ...(this.usedInCasinoJackpot() && gold
        ? [{ icon: 'coin', name: 'jackpot.gold', text: formatCurrency(gold) }]
        : []),
      ...(this.usedInEGTJackpot() && egt
        ? [{ icon: egt.icon, name: egtTitle, text: `${egt.text} ${this.egtCurrency()}` }]
        : []),
    ];
  });

  /** Each tap shows the other amount, which then has its whole time. */
  protected readonly taps = new Subject<void>();
  protected readonly turn = toSignal(
    this.taps.pipe(
      startWith(undefined),
      switchMap(() => interval(turnMs).pipe(startWith(0))),
      scan((count) => count + 1, -1),
    ),
    { requireSync: true },
  );

  private egtCurrency(): string {
    return (
      this.egtJackpotService.getEgtJackpotResult()?.currency ?? GlobalConfig.ccyForDisplay ?? ''
    );
  }
}
