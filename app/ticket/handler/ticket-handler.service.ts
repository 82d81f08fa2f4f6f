import { Injector, inject, Service } from '@angular/core';
import {
  filter,
  firstValueFrom,
  merge,
  Observable,
  ReplaySubject,
  Subject,
  switchMap,
  take,
} from 'rxjs';
import { afterFirstScreen, whenFirstScreenStands } from '../../shared/after-first-screen';
import { latePart } from '../../shared/client-parts';

/** Joins what happens to tickets with the screens. */
@Service()
export class TicketHandlerService {
  private readonly injector = inject(Injector);
  private readonly playSystem = new Subject<boolean>();
  private readonly showFloatingTicket = new Subject<boolean>();

  private readonly expectations = new Subject<void>();
  private readonly listening = new ReplaySubject<void>(1);

  /**
   * Called once, before anything else starts. Tickets are no part of the first screen, so their
   * events find their listener with the first betting page, or soon after any other one.
   */
  init(): void {
    merge(
      this.expectations,
      this.showFloatingTicket.pipe(filter(Boolean), switchMap(whenFirstScreenStands)),
      new Observable<void>((observer) => afterFirstScreen(() => observer.next())),
    )
      .pipe(
        // A new tap does not wait out the pause after a failed load.
        switchMap(() => latePart(() => import('./ticket-events.service'))),
        take(1),
      )
      .subscribe((file) => {
        this.injector.get(file.TicketEventsService).listen();
        this.listening.next();
      });
  }

  /** For screens elsewhere from which a player can cause ticket events. */
  expectEvents(): void {
    this.expectations.next();
  }

  /** Nothing is submitted before: the player would never hear what became of it. */
  whenListening(): Promise<void> {
    this.expectEvents();
    return firstValueFrom(this.listening);
  }

  /** System play on or off, as the player has just chosen above the slip. */
  getPlaySystemObservable(): Observable<boolean> {
    return this.playSystem.asObservable();
  }

  sendPlaySystemEvent(on: boolean): void {
    this.playSystem.next(on);
  }

  /** Whether the page just opened is one on which a ticket is filled. */
  getShowFloatingTicketObservable(): Observable<boolean> {
    return this.showFloatingTicket.asObservable();
  }

  sendShowFloatingTicketEvent(show: boolean): void {
    this.showFloatingTicket.next(show);
  }
}
