import {
  afterEveryRender,
  AfterRenderRef,
  ApplicationRef,
  Component,
  DestroyRef,
  inject,
  output,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { merge, Subject } from 'rxjs';
import { operatorIsBack } from '../../platform/base/retry-pause';
import { reportFirstScreen } from '../after-first-screen';

/** One failure of the line leaves several of these on a page; a tap on any is meant for all. */
const taps = new Subject<void>();

/** Stands in the place of matches or leagues that did not come. */
@Component({
  selector: 'tq-not-loaded',
  template: `
    <i class="icon-alert" aria-hidden="true"></i>
    <p>{{ 'offer.not_loaded' | translate }}</p>
    <button type="button" class="btn btn--quiet" (click)="taps.next()">
      {{ 'global.try_again' | translate }}
    </button>
  `,
  styles: `
    /* Keeps its place, by which it is measured again. */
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
  /** On a tap, and when a lost connection is back. */
  readonly tryAgain = output();

  protected readonly taps = taps;

  constructor() {
    reportFirstScreen();
    watchRepeats();
    merge(taps, operatorIsBack)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.tryAgain.emit());
  }
}

let noteCount = 0;
let measuring: AfterRenderRef | undefined;

/** One measurement serves all notes, from the first that comes to the last that goes. */
function watchRepeats(): void {
  const { injector } = inject(ApplicationRef);
  if (noteCount++ === 0) measuring = afterEveryRender(hideRepeats, { injector });
  inject(DestroyRef).onDestroy(() => {
    if (--noteCount === 0) measuring?.destroy();
  });
}

/** A page says it once in the height of a screen. */
function hideRepeats(): void {
  const lastShownTop = new Map<Element | null, number>();
  for (const note of document.querySelectorAll('tq-not-loaded')) {
    const { top, width } = note.getBoundingClientRect();
    // On a covered page or in a closed section.
    if (width === 0) continue;
    const page = note.closest('ion-content');
    const isRepeated = top - (lastShownTop.get(page) ?? -Infinity) < innerHeight;
    note.classList.toggle('repeated', isRepeated);
    if (!isRepeated) lastShownTop.set(page, top);
  }
}
