import { Component, inject } from '@angular/core';
import { formatNumber } from '../../platform/base/figures/number-format';
import { JackpotFeedService } from '../../platform/casino/jackpot-feed.service';
import { faziJackpots } from './fazi-jackpots';

/** The jackpots of this maker over the games of a home room. */
@Component({
  selector: 'tq-fazi-jackpot-inline-counters',
  template: `
    @if (jackpots()?.length) {
      <!-- Without a button inside, the keyboard can only scroll it when it takes the focus itself. -->
      <div class="counters" tabindex="0" role="group" aria-label="Fazi">
        <div>FAZI</div>
        @for (jackpot of jackpots(); track jackpot.JackpotType) {
          <div>
            <b>{{ format(jackpot.JackpotValue) }}</b>
            <small>{{ jackpot.JackpotType }}</small>
          </div>
        }
      </div>
    } @else if (isAwaited()) {
      <div class="skeleton"></div>
    }
  `,
  styleUrl: './counters.css',
})
export class FaziJackpotInlineCountersComponent {
  protected readonly isAwaited = inject(JackpotFeedService).isAwaited;
  protected readonly jackpots = faziJackpots();
  protected readonly format = (amount: number): string => formatNumber(amount);
}
