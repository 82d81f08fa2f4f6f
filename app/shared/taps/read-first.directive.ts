import { Directive, ElementRef, inject, input, Renderer2 } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { map, startWith, switchMap, timer } from 'rxjs';

/** Time to see what a button says now, and to hold back a finger that is on its way. */
const READING_MS = 500;

/**
 * For a button that begins to say something else by itself, or comes up by itself: a tap or a key
 * counts only when it began after the player could read what it does.
 */
@Directive({
  selector: 'button[tqReadFirst]',
  host: {
    '[attr.aria-disabled]': 'read() === undefined || null',
    '(pointerdown)': 'begin()',
    // A key that is held goes on repeating itself.
    '(keydown)': '$event.repeat || begin()',
  },
})
export class ReadFirstDirective {
  /** What the button means; nothing for one that never changes. */
  readonly meaning = input('', { alias: 'tqReadFirst' });

  /** The meaning, once there was time to read it. */
  protected readonly read = toSignal(
    toObservable(this.meaning).pipe(
      switchMap((meaning) =>
        timer(READING_MS).pipe(
          map(() => meaning),
          startWith(undefined),
        ),
      ),
    ),
  );
  /** There from the moment when a finger or a key comes down, with what had been read by then. */
  private press?: { read?: string };

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    const options = { capture: true };
    // It comes before all others that listen to the button.
    inject(Renderer2).listen(nativeElement, 'click', (tap: Event) => this.check(tap), options);
  }

  protected begin(): void {
    this.press = { read: this.read() };
  }

  private check(tap: Event): void {
    // A screen reader presses nothing down.
    const { read } = this.press ?? { read: this.read() };
    this.press = undefined;
    if (read !== undefined && read === this.read()) return;
    tap.preventDefault();
    tap.stopImmediatePropagation();
  }
}
