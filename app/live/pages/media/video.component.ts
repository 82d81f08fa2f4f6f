import {
  afterRenderEffect,
  Component,
  ElementRef,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { isCovered } from '../../../shared/page-base/is-covered';
import { MediaBoxComponent } from './media-box.component';
import { playStream } from './stream-player';

/** The live video of a match. */
@Component({
  selector: 'tq-video',
  templateUrl: './video.component.html',
  styleUrl: './video.component.css',
  imports: [MediaBoxComponent],
})
export class VideoComponent {
  readonly matchCode = input.required<number>();
  /** "" until the address is known. */
  readonly url = input.required<string>();
  readonly tryAgain = output();

  private readonly video = viewChild.required<ElementRef<HTMLVideoElement>>('video');
  private readonly isCovered = isCovered();
  private readonly tries = signal(0);
  protected readonly state = signal<'loading' | 'drawn' | 'failed'>('loading');

  constructor() {
    afterRenderEffect((onCleanup) => {
      const [video, url] = [this.video().nativeElement, this.isCovered() ? '' : this.url()];
      this.tries();
      this.state.set('loading');
      if (url) onCleanup(untracked(() => playStream(video, url, () => this.state.set('failed'))));
    });
  }

  protected repeat(): void {
    this.tries.update((count) => count + 1);
    this.tryAgain.emit();
  }
}
