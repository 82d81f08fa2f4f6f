import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  linkedSignal,
  signal,
} from '@angular/core';
import { BetGeniusLmtService } from '../../../platform/live/bet-genius-lmt.service';
import { OutsideFrameComponent } from '../../../shared/links/outside-frame.component';
import { isCovered } from '../../../shared/page-base/is-covered';
import { MediaBoxComponent } from './media-box.component';

/** The match tracker of the second provider, a page of his own in a frame. */
@Component({
  selector: 'tq-bet-genius-lmt',
  template: `
    <tq-media-box
      heading="live.media.filter.lmt"
      failure="live.media.no_tracker"
      [state]="state()"
      (tryAgain)="tries.set(tries() + 1)"
    >
      <div class="page">
        @for (page of answered(); track page) {
          <tq-outside-frame [isolated]="true" [url]="page.url" (loaded)="state.set('drawn')" />
        }
      </div>
    </tq-media-box>
  `,
  styles: `
    :host {
      display: block;
    }
    .page {
      aspect-ratio: 16 / 9;
    }
    tq-outside-frame {
      /* The ground for which pages without a colour of their own are made. */
      background: #ffffff;
    }
  `,
  imports: [MediaBoxComponent, OutsideFrameComponent],
})
export class BetGeniusLmtComponent {
  private readonly betGeniusLmtService = inject(BetGeniusLmtService);

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly externalMatchId = input.required<number>();

  private readonly isCovered = isCovered();
  protected readonly tries = signal(0);
  /** A new object, and with it a new frame, for each match and each try. */
  private readonly page = computed(() => ({
    url: this.betGeniusLmtService.getUrl(this.externalMatchId()),
    number: this.tries(),
  }));
  /** The page, as soon as its provider has answered. */
  protected readonly answered = signal<{ url: string }[]>([]);
  protected readonly state = linkedSignal<'loading' | 'drawn' | 'failed'>(
    () => this.page() && 'loading',
  );

  constructor() {
    afterRenderEffect((onCleanup) => {
      const { url } = this.page();
      if (this.isCovered()) return;
      const request = new AbortController();
      onCleanup(() => {
        request.abort();
        // In a covered page the frame would stay and go on.
        this.element.querySelector('iframe')?.remove();
      });
      void this.betGeniusLmtService.answers(url, request.signal).then((answers) => {
        if (request.signal.aborted) return;
        this.answered.set(answers ? [{ url }] : []);
        if (!answers) this.state.set('failed');
      });
    });
  }
}
