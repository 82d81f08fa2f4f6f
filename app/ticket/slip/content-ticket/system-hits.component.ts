import { Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { debounceTime } from 'rxjs';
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

  /**
   * A new match changes all these buttons. In a long system that takes as long as the match itself, so
   * they follow after it, and the player sees his pick earlier.
   */
  private readonly drawnCount = toSignal(toObservable(this.matchCount).pipe(debounceTime(0)));
  protected readonly hits = computed(() =>
    Array.from({ length: this.drawnCount() ?? this.matchCount() }, (_, place) => place + 1),
  );
}
