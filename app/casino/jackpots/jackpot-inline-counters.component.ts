import { Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { JackpotFeedService } from '../../platform/casino/jackpot-feed.service';
import type { JackpotLevel } from '../../platform/casino/jackpot-records';
import { amountsClass } from './amounts-class';
import { jackpotAmounts } from './jackpot-amounts';
import { JackpotDigitsComponent } from './jackpot-digits.component';
import { JackpotLogoComponent } from './jackpot-logo.component';
import { WinnersJackpotListComponent } from './winners-jackpot-list.component';

/** The levels of the operator's jackpot over the games of a home room. */
@Component({
  selector: 'tq-jackpot-inline-counters',
  template: `
    @if (levels().length > 0) {
      <div class="counters">
        @if (isDesktop()) {
          <tq-jackpot-logo />
        }
        @for (level of levels(); track level.key) {
          <button
            type="button"
            [class]="level.key + ' ' + amountsClass"
            [attr.aria-expanded]="winnerType() === level.key"
            (mouseenter)="showWinners(level.key, $event)"
            (mouseleave)="winnerType.set(undefined)"
            (focus)="showWinners(level.key, $event)"
            (blur)="winnerType.set(undefined)"
          >
            <i class="coin" aria-hidden="true"></i>
            <b>
              <tq-jackpot-digits [amount]="level.data.amount" />
              @if (isDesktop()) {
                {{ currency }}
              }
            </b>
            <small>{{ 'jackpot.' + level.key.toLowerCase() | translate }}</small>
          </button>
        }
      </div>
      @if (winnerType(); as level) {
        <div class="popup" [style.--place.px]="place()">
          <p [class]="'casino-winners-jp-type--items casino-winners-jp-type--' + level">
            {{ 'jackpot.' + level.toLowerCase() | translate }}
          </p>
          <tq-jackpot-dropdown [level]="level" />
        </div>
      }
    } @else if (isAwaited()) {
      <div class="skeleton"></div>
    }
  `,
  styleUrls: ['./counters.css', './jackpots.css'],
  imports: [
    JackpotDigitsComponent,
    JackpotLogoComponent,
    TranslatePipe,
    WinnersJackpotListComponent,
  ],
})
export class JackpotInlineCountersComponent {
  private readonly viewTypeService = inject(ViewTypeService);
  protected readonly isDesktop = computed(() => this.viewTypeService.isViewTypeDesktop());
  protected readonly amountsClass = amountsClass();
  protected readonly currency = GlobalConfig.ccyForDisplay;
  protected readonly isAwaited = inject(JackpotFeedService).isAwaited;
  private readonly amounts = jackpotAmounts();

  /** On the desktop the highest level stands in the middle. */
  protected readonly levels = computed(() => {
    const [gold, silver, bronze] = this.amounts();
    return this.isDesktop() && bronze ? [silver, gold, bronze] : this.amounts();
  });
  protected readonly winnerType = signal<JackpotLevel | undefined>(undefined);

  protected readonly place = signal(0);

  protected showWinners(level: JackpotLevel, { currentTarget }: Event): void {
    if (!this.isDesktop()) return;
    this.place.set((currentTarget as HTMLElement).offsetLeft);
    this.winnerType.set(level);
  }
}
