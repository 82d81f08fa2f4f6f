import { Service, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { filter, map, merge, Observable, switchMap, take } from 'rxjs';
import { StateValue } from '../../platform/base/state-value';
import { afterFirstScreen } from '../../shared/after-first-screen';
import { latePart } from '../../shared/client-parts';

/** The menu that slides in from the side. A wish to open it before it has arrived waits for it. */
@Service()
export class SideMenuService {
  private readonly wanted = new StateValue(false);
  readonly isWanted: Observable<boolean> = this.wanted.changes;

  /**
   * Set by the frame, since a finger, the veil or a key can move the menu too. The pages behind an open
   * menu are out of reach.
   */
  readonly isOpen = signal(false);

  /** What the root screen draws beside the pages. */
  readonly frame = toSignal(
    merge(
      this.isWanted.pipe(filter(Boolean)),
      new Observable<void>((observer) => afterFirstScreen(() => observer.next())),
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
