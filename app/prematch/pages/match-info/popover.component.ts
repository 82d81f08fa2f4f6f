import { Component, input } from '@angular/core';

/** Notes on a match and its league, in a popover. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- operators style it by this name
  selector: 'app-popover',
  template: `
    @if (text()) {
      <p>{{ text() }}</p>
    }
    @if (leagueInfo() || matchInfo()) {
      <div>
        @if (leagueInfo()) {
          <p class="popover-content--leagueInfo">{{ leagueInfo() }}</p>
        }
        @if (matchInfo()) {
          <p class="popover-content--matchInfo">{{ matchInfo() }}</p>
        }
      </div>
    }
  `,
  styleUrl: './popover.component.css',
})
export class PopoverComponent {
  readonly text = input('');
  readonly leagueInfo = input('');
  readonly matchInfo = input('');
}
