import { Directive, ElementRef, inject, input, Renderer2 } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { map, startWith, switchMap, timer } from 'rxjs';

/** Enough time to read the new text of a button, and to stop a finger that is about to tap it. */
const READING_MS = 500;

/**
 * For buttons that appear or change their meaning by themselves. A tap or key press counts only when it
 * began after the player could read the button.
 */
@Directive({
  selector: 'button[tqReadFirst]',
  host: {
    '[attr.aria-disabled]': 'read() === undefined || null',
    '(pointerdown)': 'begin()',
    // A key that is held down repeats its event. Only the first one is the beginning.
    '(keydown)': '$event.repeat || begin()',
  },
})
export class ReadFirstDirective {
  /**
   * What the button does, as a text that changes when the meaning changes. Empty for a
   * button that never changes.
   */
  readonly meaning = input('', { alias: 'tqReadFirst' });

  /** The meaning, as soon as the player has had time to read it. */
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
  /** Set when a finger or key goes down: the meaning that the player had read by then. */
  private press?: { read?: string };

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    const options = { capture: true };
    // Registered first, so that it can stop a click before the other listeners of the button get it.
    inject(Renderer2).listen(nativeElement, 'click', (tap: Event) => this.check(tap), options);
  }

  protected begin(): void {
    this.press = { read: this.read() };
  }

  private check(tap: Event): void {
    // Screen readers click without pressing a key or pointer down.
    const { read } = this.press ?? { read: this.read() };
    this.press = undefined;
    if (read !== undefined && read === this.read()) return;
    tap.preventDefault();
    tap.stopImmediatePropagation();
  }
}
