import { Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../platform/base/view-type.service';
import type { EgtLevel } from '../../platform/casino/jackpot-records';
import { egtAmounts } from './egt-amounts';
import { EgtJackpotWinnersComponent } from './egt-jackpot-winners.component';

/** The jackpot of this maker over the games of a home room. */
@Component({
  selector: 'tq-egt-jackpot-inline-counters',
  template: `
    @if (amounts().length > 0) {
      <div class="counters" role="group" aria-label="AMUSNET JACKPOT">
        @if (viewTypeService.isViewTypeMobile()) {
          <div>AMUSNET JACKPOT</div>
        }
        @for (amount of amounts(); track amount.level) {
          <button
            type="button"
            [attr.aria-expanded]="hovered() === amount.level"
            (mouseenter)="show(amount.level)"
            (mouseleave)="show(undefined)"
            (focus)="show(amount.level)"
            (blur)="show(undefined)"
          >
            <i [class]="amount.icon" aria-hidden="true"></i>
            <b>{{ amount.text }}</b>
            <small>{{ 'jackpot.level' | translate: { level: amount.level } }}</small>
          </button>
        }
      </div>
      @if (hovered(); as level) {
        <div class="popup"><tq-egt-jackpot-winners [level]="level" /></div>
      }
    }
  `,
  styleUrl: './counters.css',
  imports: [EgtJackpotWinnersComponent, TranslatePipe],
})
export class EgtJackpotInlineCountersComponent {
  protected readonly viewTypeService = inject(ViewTypeService);

  protected readonly amounts = egtAmounts();
  protected readonly hovered = signal<EgtLevel | undefined>(undefined);

  protected show(level: EgtLevel | undefined): void {
    this.hovered.set(this.viewTypeService.isViewTypeDesktop() ? level : undefined);
  }
}
