import { Component, computed, effect, inject, input, signal } from '@angular/core';
import { TicketService } from '../../../platform/ticket/ticket.service';

/** Chooses how many matches of a system must win. */
@Component({
  selector: 'tq-system-hits',
  templateUrl: './system-hits.component.html',
  styleUrls: ['./choice-buttons.css', './system-hits.component.css'],
})
export class SystemHitsComponent {
  protected readonly ticketService = inject(TicketService);

  readonly systemId = input.required<string>();
  readonly matchCount = input.required<number>();

  private readonly drawnCount = signal(0);
  protected readonly hits = computed(() =>
    Array.from({ length: this.drawnCount() || this.matchCount() }, (_, place) => place + 1),
  );

  constructor() {
    // A new match changes all these buttons, which takes a long system as long as the match itself. The
    // player sees his pick a frame earlier when they follow it.
    effect((onCleanup) => {
      const count = this.matchCount();
      const timer = setTimeout(() => this.drawnCount.set(count));
      onCleanup(() => clearTimeout(timer));
    });
  }
}
