import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { jackpotAmounts } from './jackpot-amounts';
import { JackpotDigitsComponent } from './jackpot-digits.component';

/** The operator's jackpot as a slide among the banners. */
@Component({
  selector: 'tq-jackpot-banner',
  template: `
    <h2>{{ 'jackpot.name' | translate }}</h2>
    <div class="levels">
      @for (level of levels(); track level.key) {
        <div [class]="level.key">
          <span class="level">{{ 'jackpot.' + level.key.toLowerCase() | translate }}</span>
          <span class="amount">
            <tq-jackpot-digits [amount]="level.data.amount" />
            @if ($first) {
              <small>{{ currency }}</small>
            }
          </span>
        </div>
      }
    </div>
  `,
  styleUrls: ['./jackpots.css', './jackpot-banner.component.css'],
  host: { '[class]': "origin() + '-background jackpot-banner--img'" },
  imports: [JackpotDigitsComponent, TranslatePipe],
})
export class JackpotBannerComponent {
  readonly origin = input<'HOME' | 'LANDING'>('HOME');

  protected readonly levels = jackpotAmounts();
  protected readonly currency = GlobalConfig.ccyForDisplay;
}
