import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CurrencyFormatPipe } from '../../../platform/base/figures/currency-format.pipe';
import { ServerTextDirective } from '../../../shared/markup/server-text.directive';
import { ReadFirstDirective } from '../../../shared/taps/read-first.directive';
import { EndedWithdrawalService } from '../ended-withdrawal.service';
import { payoutMethods } from '../payout-methods';
import type { WithdrawalFlow } from '../withdrawal-flow';

/**
 * The player's open withdrawal, which stands in place of every form on the payout page. When it has ended there, the
 * operator's words about it follow.
 */
@Component({
  selector: 'tq-reservation-card',
  templateUrl: './reservation-card.component.html',
  styleUrl: './reservation-card.component.css',
  imports: [CurrencyFormatPipe, ReadFirstDirective, ServerTextDirective, TranslatePipe],
})
export class ReservationCardComponent {
  protected readonly ended = inject(EndedWithdrawalService);

  readonly flow = input.required<WithdrawalFlow>();

  protected readonly way = computed(() => {
    const way = this.flow().way();
    return way && payoutMethods.find(({ origin }) => origin === way)?.title;
  });
  private readonly head = viewChild<ElementRef<HTMLElement>>('head');

  constructor() {
    // On a phone held sideways, the form that the card replaces may begin above what the player sees.
    afterRenderEffect({
      read: () => {
        if (this.flow().reply()) this.head()?.nativeElement.scrollIntoView({ block: 'nearest' });
      },
    });
  }
}
