import {
  afterNextRender,
  Component,
  inject,
  Injector,
  input,
  output,
  ViewEncapsulation,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { isByKeyboard } from '../events/is-by-keyboard';

/** A market with its name and its star. The page places a `tq-market-row` inside for each special value. */
@Component({
  selector: 'tq-market',
  template: `
    @if (name(); as name) {
      <div class="market-name">
        <h2>{{ name }}</h2>
        @if (specialValue(); as value) {
          <span class="special-value--inline">{{ value }}</span>
        }
        @if (hasStar()) {
          <button
            type="button"
            class="star"
            [class.selected]="isFavorite()"
            [attr.aria-label]="'match.favorite_market' | translate: { market: name }"
            [attr.aria-pressed]="isFavorite()"
            (click)="toggleFavorite($event)"
          >
            <i class="icon-favorite" aria-hidden="true"></i>
          </button>
        }
      </div>
    }
    <div class="market-lines"><ng-content /></div>
  `,
  styleUrl: './market.component.css',
  // These styles also apply to the rows, and to the odds and special values inside them.
  encapsulation: ViewEncapsulation.None,
  host: {
    '[class.market]': 'name()',
    '[attr.role]': "name() && 'group'",
    '[attr.aria-label]': 'name()',
  },
  imports: [TranslatePipe],
})
export class MarketComponent {
  private readonly injector = inject(Injector);

  /** Without a name only the odds are shown. */
  readonly name = input<string>();
  readonly specialValue = input<string>();
  readonly hasStar = input(false);
  readonly isFavorite = input(false);
  readonly favoriteToggled = output();

  protected toggleFavorite(click: MouseEvent): void {
    const star = click.currentTarget as HTMLElement;
    this.favoriteToggled.emit();
    // A market that becomes a favourite moves in the list, and a moved element
    // loses the keyboard's focus.
    if (isByKeyboard(click)) afterNextRender(() => star.focus(), { injector: this.injector });
  }
}
