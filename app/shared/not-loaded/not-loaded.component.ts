import {
  afterEveryRender,
  AfterRenderRef,
  ApplicationRef,
  Component,
  DestroyRef,
  inject,
  input,
  output,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { operatorIsBack } from '../../platform/base/requests/retry-pause';
import { reportFirstScreen } from '../after-first-screen';

/** Stands in place of matches, leagues or other content that could not be loaded. */
@Component({
  selector: 'tq-not-loaded',
  template: `
    <i class="icon-alert" aria-hidden="true"></i>
    <p>{{ text() | translate }}</p>
    <button type="button" class="btn btn--quiet" (click)="repeatAll()">
      {{ 'global.try_again' | translate }}
    </button>
  `,
  styles: `
    /* The hidden note keeps its place, because it is measured again after each redraw. */
    :host(.repeated) {
      height: 0;
      padding: 0;
      overflow: hidden;
      visibility: hidden;
    }
  `,
  host: { class: 'empty', role: 'alert' },
  imports: [TranslatePipe],
})
export class NotLoadedComponent {
  /** Key of the text that says what is missing. */
  readonly text = input('offer.not_loaded');
  /** Emits after a tap, and when the operator answers again. */
  readonly tryAgain = output();

  constructor() {
    reportFirstScreen();
    watchRepeats();
    operatorIsBack.pipe(takeUntilDestroyed()).subscribe(() => this.tryAgain.emit());
  }

  /** When the connection fails, more is missing than this note stands for: other lists, pictures, the logo. */
  protected repeatAll(): void {
    operatorIsBack.next();
  }
}

let noteCount = 0;
let measuring: AfterRenderRef | undefined;

/** One measurement after each redraw serves all notes. It runs while there is at least one. */
function watchRepeats(): void {
  const { injector } = inject(ApplicationRef);
  if (noteCount++ === 0) measuring = afterEveryRender(hideRepeats, { injector });
  inject(DestroyRef).onDestroy(() => {
    if (--noteCount === 0) measuring?.destroy();
  });
}

/**
 * Within the height of a screen, only one note of a page is visible: the first in a list, or else that of the
 * strip of sports above the lists.
 */
function hideRepeats(): void {
  const lastShownTop = new Map<Element | null, number>();
  const notes = document.querySelectorAll('tq-not-loaded:not(.above-lists)');
  for (const note of [...notes, ...document.querySelectorAll('tq-not-loaded.above-lists')]) {
    const { top, width } = note.getBoundingClientRect();
    // The note is on a covered page or in a closed section.
    if (width === 0) continue;
    const page = note.closest('ion-content');
    const isRepeated = Math.abs(top - (lastShownTop.get(page) ?? -Infinity)) < innerHeight;
    note.classList.toggle('repeated', isRepeated);
    if (!isRepeated) lastShownTop.set(page, top);
  }
}
