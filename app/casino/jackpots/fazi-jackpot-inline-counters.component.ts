/*
 * Lists the jackpots with a token, a value and a label, whose classes are built from the type of
 * the jackpot. While there are none, a skeleton is drawn as long as the feed is awaited, and after
 * that nothing.
 */
import { Component, computed, inject } from '@angular/core';
import { formatCurrency } from '../../platform/base/figures/number-format';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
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
          @let type = jackpot.JackpotType;
          <div [class]="isDesktop() ? 'fazi-jackpot-tab--' + type : ''">
            <i [class]="'icon-casino-jackpot jackpot-fazi-token--' + type" aria-hidden="true"></i>
            <b [class]="'fazi-jackpot--value--' + type">{{ format(jackpot.JackpotValue) }}</b>
            <small [class]="'fazi-jackpot--label--' + type">{{ type }}</small>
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
  private readonly viewTypeService = inject(ViewTypeService);
  protected readonly isDesktop = computed(() => this.viewTypeService.isViewTypeDesktop());
  protected readonly isAwaited = inject(JackpotFeedService).isAwaited;
  /**
   * May be without a value at first, hence the `?.` in the template. Entries are tracked by
   * `JackpotType`, so a new amount updates its element in place, and each type should occur once.
   */
  protected readonly jackpots = faziJackpots();

  protected format(amount: number): string {
    // Called from the template, so reading the signal here also formats the amounts anew when the
    // view type changes.
    return formatCurrency(amount, this.isDesktop());
  }
}
