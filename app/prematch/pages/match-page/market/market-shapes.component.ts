import { Component } from '@angular/core';

/** Grey shapes in the places of the first markets while these are loading. */
@Component({
  selector: 'tq-market-shapes',
  template: `
    @for (columns of markets; track $index) {
      <div class="market">
        <div class="name skeleton"></div>
        <div class="odds">
          @for (odd of columns; track $index) {
            <div class="skeleton"></div>
          }
        </div>
      </div>
    }
  `,
  styleUrl: './market-shapes.component.css',
  host: { 'aria-hidden': 'true' },
})
export class MarketShapesComponent {
  protected readonly markets = [3, 6, 3, 3, 9].map((odds) => Array.from({ length: odds }));
}
