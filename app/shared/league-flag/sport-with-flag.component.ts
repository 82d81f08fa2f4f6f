import { Component, input, ViewEncapsulation } from '@angular/core';
import { LeagueFlagComponent } from './league-flag.component';

/** The sport of a league with the league's flag at its foot, for lists of several sports. */
@Component({
  selector: 'tq-sport-with-flag',
  template: `
    <i [class]="'sport-' + sport()" aria-hidden="true"></i>
    <tq-league-flag [sport]="sport()" [token]="token()" />
  `,
  styleUrl: './sport-with-flag.component.css',
  // The flag belongs to a component of its own.
  encapsulation: ViewEncapsulation.None,
  imports: [LeagueFlagComponent],
})
export class SportWithFlagComponent {
  readonly sport = input.required<string>();
  readonly token = input<string>();
}
