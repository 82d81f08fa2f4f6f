/*
 * Draws a button for each level that has an amount, and on the desktop a popup with the wins of
 * the level under the mouse or the focus. `egtAmounts` delivers the running amounts; without any,
 * a skeleton stands in while the feed is awaited. Entering or focusing a button goes through
 * `show`, which stores the place and the level, and leaving or blurring it clears the level and so
 * closes the popup.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { gameProviders } from '../../platform/casino/game-providers';
import { JackpotFeedService } from '../../platform/casino/jackpot-feed.service';
import type { EgtLevel } from '../../platform/casino/jackpot-records';
import { amountsClass } from './amounts-class';
import { egtAmounts } from './egt-amounts';
import { EgtJackpotWinnersComponent } from './egt-jackpot-winners.component';

/** The jackpot of this maker over the games of a home room. */
@Component({
  selector: 'tq-egt-jackpot-inline-counters',
  template: `
    @if (amounts().length > 0) {
      <div class="counters" [class]="amountsClass" role="group" [attr.aria-label]="title">
        <div>{{ title }}</div>
        @for (amount of amounts(); track amount.level) {
          <button
            type="button"
            [attr.aria-expanded]="hovered() === amount.level"
            (mouseenter)="show(amount.level, $event)"
            (mouseleave)="hovered.set(undefined)"
            (focus)="show(amount.level, $event)"
            (blur)="hovered.set(undefined)"
          >
            <i [class]="isDesktop() ? amount.token : amount.icon" aria-hidden="true"></i>
            <b>{{ amount.text }}{{ isDesktop() ? ' ' + currency : '' }}</b>
            <small>{{ 'jackpot.level' | translate: { level: amount.level } }}</small>
          </button>
        }
      </div>
      @if (hovered(); as level) {
        <div class="popup" [style.--place.px]="place()">
          <tq-egt-jackpot-winners [level]="level" />
        </div>
      }
    } @else if (isAwaited()) {
      <div class="skeleton"></div>
    }
  `,
  styleUrl: './counters.css',
  imports: [EgtJackpotWinnersComponent, TranslatePipe],
})
export class EgtJackpotInlineCountersComponent {
  private readonly viewTypeService = inject(ViewTypeService);
  protected readonly isDesktop = computed(() => this.viewTypeService.isViewTypeDesktop());
  /**
   * Calls `inject` inside, as `egtAmounts` does below, so both must run while the component is
   * being created.
   */
  protected readonly amountsClass = amountsClass();
  protected readonly currency = GlobalConfig.ccyForDisplay;

  protected readonly title = gameProviders.EGT.jackpot.title;
  protected readonly isAwaited = inject(JackpotFeedService).isAwaited;
  /**
   * `egtAmounts` takes the element of this component to tell whether the amounts are in sight.
   * They arrive in hundredths: 12345 is shown as 123.45 in the format of the client.
   */
  protected readonly amounts = egtAmounts();
  protected readonly hovered = signal<EgtLevel | undefined>(undefined);

  /**
   * Left edge of the button in pixels, handed to the stylesheet as `--place` to position the
   * popup.
   */
  protected readonly place = signal(0);

  protected show(level: EgtLevel, { currentTarget }: Event): void {
    // Elsewhere no level is ever set, so the popup stays closed and `aria-expanded` stays false.
    if (!this.isDesktop()) return;
    // `currentTarget` is the button with the listener and is set only while the event is being
    // handled, so it has to be read at once.
    this.place.set((currentTarget as HTMLElement).offsetLeft);
    this.hovered.set(level);
  }
}
