import { Component, input, ViewEncapsulation } from '@angular/core';
import { LeagueFlagComponent } from './league-flag.component';

/** The picture of a sport with the flag of the league at its lower edge, for lists that mix sports. */
@Component({
  selector: 'tq-sport-with-flag',
  template: `
    <i [class]="'sport-' + sport()" aria-hidden="true"></i>
    <tq-league-flag [sport]="sport()" [token]="token()" />
  `,
  styleUrl: './sport-with-flag.component.css',
  // The styles must also reach the flag, which is a component of its own.
  encapsulation: ViewEncapsulation.None,
  imports: [LeagueFlagComponent],
})
export class SportWithFlagComponent {
  readonly sport = input.required<string>();
  readonly token = input<string>();
}
