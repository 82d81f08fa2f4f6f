import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  linkedSignal,
  Signal,
  signal,
} from '@angular/core';
import { isHostReached } from '../../../platform/base/outside/host-reach';
import { BetGeniusLmtService } from '../../../platform/live/bet-genius-lmt.service';
import { OutsideFrameComponent } from '../../../shared/links/outside-frame.component';
import { SilentHostComponent } from '../../../shared/links/silent-host.component';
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
        @for (page of shown(); track page) {
          <tq-outside-frame [isolated]="true" [url]="page.url" (loaded)="state.set('drawn')" />
          @if (page.isSilent()) {
            <tq-silent-host (tryAgain)="tries.set(tries() + 1)" />
          }
        }
      </div>
    </tq-media-box>
  `,
  styles: `
    :host {
      display: block;
    }
    .page {
      position: relative;
      aspect-ratio: 16 / 9;
    }
    /* Over the picture: below it are odds, which must not move under a tap. */
    tq-silent-host {
      position: absolute;
      inset: auto 0 0;
    }
    tq-outside-frame {
      /* The ground for which pages without a colour of their own are made. */
      background: #ffffff;
    }
  `,
  imports: [MediaBoxComponent, OutsideFrameComponent, SilentHostComponent],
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
  protected readonly shown = signal<{ url: string; isSilent: Signal<boolean> }[]>([]);
  protected readonly state = linkedSignal<'loading' | 'drawn'>(() => this.page() && 'loading');

  constructor() {
    afterRenderEffect((onCleanup) => {
      const { url } = this.page();
      if (this.isCovered()) return;
      // In a covered page the frame would stay and go on.
      onCleanup(() => this.element.querySelector('iframe')?.remove());
      const isSilent = signal(false);
      this.shown.set([{ url, isSilent }]);
      void isHostReached(new URL(url).origin).then((isReached) => isSilent.set(!isReached));
    });
  }
}
