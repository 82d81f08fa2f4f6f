import { NgTemplateOutlet } from '@angular/common';
import { Component, input } from '@angular/core';
import { NamedPlaceComponent } from '../../../shared/named-place.component';

/**
 * The list inside has one name while it shows all sports, and another one for a single sport. It only moves between
 * them, because a phone takes long to draw its rows anew.
 */
@Component({
  selector: 'tq-live-list-name',
  template: `
    @if (sport()) {
      <tq-live-offer-sport><ng-container [ngTemplateOutlet]="list" /></tq-live-offer-sport>
    } @else {
      <tq-live-highlighted-matches>
        <ng-container [ngTemplateOutlet]="list" />
      </tq-live-highlighted-matches>
    }
    <ng-template #list><ng-content /></ng-template>
  `,
  styles: ':host { display: contents }',
  imports: [NamedPlaceComponent, NgTemplateOutlet],
})
export class LiveListNameComponent {
  /** Missing for the list of all sports. */
  readonly sport = input<string>();
}
