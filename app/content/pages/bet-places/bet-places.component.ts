import { Component } from '@angular/core';
import { BetPlacesMapComponent } from './bet-places-map.component';

/** The betting shops as the content of an information page. */
@Component({
  selector: 'tq-bet-places',
  template: '<tq-bet-places-map />',
  styles: ':host { display: block; }',
  imports: [BetPlacesMapComponent],
})
export class BetPlacesComponent {}
