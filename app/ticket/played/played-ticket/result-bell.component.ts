import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { getMatchName } from '../../../platform/offer/display-text';
import type { PlayedTicket, PlayedTicketMatch } from '../../../platform/ticket/played-ticket';
import { ResultBellsService } from './result-bells.service';

/** Switches messages about results on and off, for one match or for the whole ticket. */
@Component({
  selector: 'tq-result-bell',
  template: `
    @if (bells.isShown(ticket(), match())) {
      @let name = (match() ? 'results.match_results' : 'results.all_results') | translate;
      <button
        type="button"
        class="icon-btn"
        [attr.aria-label]="match() ? name + ': ' + getMatchName(match()) : name"
        [title]="name"
        [attr.aria-pressed]="isOn()"
        (click)="bells.toggle(ticket(), match())"
      >
        <i [class]="icon()" aria-hidden="true"></i>
      </button>
    }
  `,
  styleUrl: './result-bell.component.css',
  imports: [TranslatePipe],
})
export class ResultBellComponent {
  protected readonly bells = inject(ResultBellsService);

  readonly ticket = input.required<PlayedTicket>();
  readonly match = input<PlayedTicketMatch>();

  protected readonly getMatchName = getMatchName;
  protected readonly isOn = computed(() => this.bells.isOn(this.ticket(), this.match()));
  protected readonly icon = computed(() => {
    const bell = this.match() ? 'icon-bell' : 'played-ticket-icon-bell';
    return this.isOn() ? bell : `${bell}-slash`;
  });
}
