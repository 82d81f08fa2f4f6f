import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { BetGeniusLmtService } from '../../../platform/live/bet-genius-lmt.service';
import { OutsideFrameComponent } from '../../../shared/links/outside-frame.component';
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
      @for (page of [page()]; track page) {
        <tq-outside-frame [isolated]="true" [url]="page.url" (loaded)="state.set('drawn')" />
      }
    </tq-media-box>
  `,
  styles: `
    tq-outside-frame {
      height: auto;
      aspect-ratio: 16 / 9;
      /* The ground for which pages without a colour of their own are made. */
      background: #ffffff;
    }
  `,
  imports: [MediaBoxComponent, OutsideFrameComponent],
})
export class BetGeniusLmtComponent {
  private readonly betGeniusLmtService = inject(BetGeniusLmtService);

  readonly externalMatchId = input.required<number>();

  protected readonly tries = signal(0);
  /** A new object, and with it a new frame, for each match and each try. */
  protected readonly page = computed(() => ({
    url: this.betGeniusLmtService.getUrl(this.externalMatchId()),
    number: this.tries(),
  }));
  protected readonly state = linkedSignal<'loading' | 'drawn'>(() => this.page() && 'loading');
}
