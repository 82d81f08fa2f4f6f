import { inject, Service, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { EMPTY, filter, map, merge, Observable, switchMap, take } from 'rxjs';
import { StateValue } from '../../platform/base/state/state-value';
import { afterFirstScreen } from '../../shared/after-first-screen';
import { latePart } from '../../shared/client-parts';
import { KioskHandlerService } from '../../shared/kiosk/kiosk-handler.service';

/**
 * Opens and closes the menu that slides in from the side. A tap before its code is
 * loaded opens it afterwards.
 */
@Service()
export class SideMenuService {
  private readonly wanted = new StateValue(false);
  readonly isWanted: Observable<boolean> = this.wanted.changes;

  /**
   * Set by the menu's frame, because a swipe, a tap beside the menu or Escape can close it too. While it
   * is open, the pages behind it take no input.
   */
  readonly isOpen = signal(false);

  /** The component that the root screen draws beside the pages; undefined until its code is loaded. */
  readonly frame = toSignal(
    merge(
      this.isWanted.pipe(filter(Boolean)),
      inject(KioskHandlerService).isKioskMode()
        ? EMPTY
        : new Observable<void>((observer) => afterFirstScreen(() => observer.next())),
    ).pipe(
      take(1),
      switchMap(() => latePart(() => import('./side-menu-frame.component'))),
      map((file) => file.SideMenuFrameComponent),
    ),
  );

  open(): void {
    this.wanted.publish(true);
  }

  close(): void {
    this.wanted.publish(false);
  }
}
