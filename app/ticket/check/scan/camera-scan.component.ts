import {
  Component,
  DestroyRef,
  ElementRef,
  inject,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { QRCamera, QRCanvas } from 'qr/dom.js';
import { awaitedPart, MissingPart } from '../../../shared/client-parts';

/** Shows the camera's picture in the page until it contains a QR code or the player closes it. */
@Component({
  selector: 'tq-camera-scan',
  templateUrl: './camera-scan.component.html',
  styleUrl: './camera-scan.component.css',
  imports: [TranslatePipe],
})
export class CameraScanComponent {
  /** Emits the text of the first code that is found. */
  readonly decoded = output<string>();
  readonly closed = output();
  /** There is no camera, or the player does not allow its use. */
  readonly failed = output();

  private readonly video = viewChild.required<ElementRef<HTMLVideoElement>>('video');
  /** True as soon as the camera has sent its first picture. */
  protected readonly hasPicture = signal(false);
  private isOver = false;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.stop());
    void this.scan().catch((error: unknown) => {
      if (!this.isOver) this.failed.emit();
      if (error instanceof MissingPart) throw error;
      console.warn('No picture from the camera', error);
    });
  }

  stop(): void {
    this.isOver = true;
  }

  private async scan(): Promise<void> {
    const { QRCanvas, rearCamera } = await awaitedPart(import('qr/dom.js'));
    if (this.isOver) return;
    const camera = await rearCamera(this.video().nativeElement);
    try {
      const text = await this.readCode(camera, new QRCanvas());
      if (text) this.decoded.emit(text);
    } finally {
      camera.stop();
    }
  }

  /** Resolves to undefined when this component was closed before a code was found. */
  private async readCode(camera: QRCamera, canvas: QRCanvas): Promise<string | undefined> {
    const { HAVE_ENOUGH_DATA } = HTMLMediaElement;
    while (!this.isOver) {
      await new Promise(requestAnimationFrame);
      if (this.video().nativeElement.readyState !== HAVE_ENOUGH_DATA) continue;
      this.hasPicture.set(true);
      const found = await camera.readFrame(canvas, true);
      if (typeof found === 'string' && !this.isOver) return found;
    }
    return undefined;
  }
}
