import { Injector, inject, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import {
  filter,
  firstValueFrom,
  map,
  merge,
  Observable,
  ReplaySubject,
  Subject,
  switchMap,
  take,
} from 'rxjs';
import { afterFirstScreen, whenFirstScreenStands } from '../../shared/after-first-screen';
import { latePart } from '../../shared/client-parts';

/** Connects the events of tickets with the screens that show them. */
@Service()
export class TicketHandlerService {
  private readonly injector = inject(Injector);
  private readonly playSystem = new Subject<boolean>();
  private readonly showFloatingTicket = new Subject<boolean>();

  private readonly expectations = new Subject<void>();
  private readonly listening = new ReplaySubject<void>(1);
  /** Whether a ticket event would be answered now. */
  readonly isListening = toSignal(this.listening.pipe(map(() => true)), { initialValue: false });

  /**
   * Called once, before anything else starts. The first screen does not need the code that handles ticket
   * events. It is loaded with the first betting page, or some time after any other page.
   */
  init(): void {
    merge(
      this.expectations,
      this.showFloatingTicket.pipe(filter(Boolean), switchMap(whenFirstScreenStands)),
      new Observable<void>((observer) => afterFirstScreen(() => observer.next())),
    )
      .pipe(
        // When loading has failed and pauses, a new tap tries again at once.
        switchMap(() => latePart(() => import('./ticket-events.service'))),
        take(1),
      )
      .subscribe((file) => {
        this.injector.get(file.TicketEventsService).listen();
        this.listening.next();
      });
  }

  /**
   * Called by other screens from which the player can cause ticket events, so that the code is loaded.
   */
  expectEvents(): void {
    this.expectations.next();
  }

  /**
   * Wait for this before submitting anything: without a listener, the player would never see the result.
   */
  whenListening(): Promise<void> {
    this.expectEvents();
    return firstValueFrom(this.listening);
  }

  /** Whether system play is on. Emits when the player changes it above the slip. */
  getPlaySystemObservable(): Observable<boolean> {
    return this.playSystem.asObservable();
  }

  sendPlaySystemEvent(on: boolean): void {
    this.playSystem.next(on);
  }

  /** Whether a ticket can be filled on the page that has just opened. */
  getShowFloatingTicketObservable(): Observable<boolean> {
    return this.showFloatingTicket.asObservable();
  }

  sendShowFloatingTicketEvent(show: boolean): void {
    this.showFloatingTicket.next(show);
  }
}
