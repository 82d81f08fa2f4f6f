import {
  afterNextRender,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  input,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, take } from 'rxjs';
import { NativeBridge, ScanOptions } from '../../../platform/native/native-bridge';
import { DialogTitleComponent } from '../../../shared/dialogs/dialog-title/dialog-title.component';
import { isInFrame } from './scan-frame';

/** After this time the dialog has stopped moving, and the place of its frame can be measured. */
const scanDelayMs = 500;

/**
 * Scans with the phone's own scanner, which shows the picture in a frame. The dialog returns `{
 * barcode }`, or nothing when the player closes it. Its role is "failed" when the scanner is not
 * allowed or does not start.
 */
@Component({
  selector: 'tq-barcode-scan-modal',
  templateUrl: './barcode-scan-modal.component.html',
  styleUrl: './barcode-scan-modal.component.css',
  // The styles must also reach the rest of the page, which is hidden while the scanner runs.
  encapsulation: ViewEncapsulation.None,
  imports: [DialogTitleComponent, TranslatePipe],
})
export class BarcodeScanModalComponent {
  private readonly dialog = inject(IonModalToken);
  private readonly nativeBridge = inject(NativeBridge);
  private readonly destroyRef = inject(DestroyRef);

  readonly formats = input<string[]>([]);
  readonly lensFacing = input<ScanOptions['lensFacing']>('BACK');

  private readonly frame = viewChild.required<ElementRef<HTMLElement>>('frame');
  protected readonly isTorchAvailable = signal(false);
  protected readonly zoom = signal<{ min: number; max: number } | undefined>(undefined);

  constructor() {
    this.nativeBridge.isTorchAvailable().then(
      (isAvailable) => this.isTorchAvailable.set(isAvailable),
      () => undefined, // Without a scanner there is no torch.
    );
    let timer: ReturnType<typeof setTimeout>;
    afterNextRender(() => (timer = setTimeout(() => void this.startScan(), scanDelayMs)));
    this.destroyRef.onDestroy(() => {
      clearTimeout(timer);
      this.stopScan();
    });
  }

  protected toggleTorch(): void {
    void this.nativeBridge.toggleTorch();
  }

  protected setZoomRatio(value: string): void {
    const ratio = parseInt(value, 10);
    if (ratio) void this.nativeBridge.setZoomRatio(ratio);
  }

  private async startScan(): Promise<void> {
    try {
      if ((await this.nativeBridge.requestScanPermission()) !== 'granted') return this.fail();
      if (this.destroyRef.destroyed) return;
      document.body.classList.add('barcode-scanner-active');
      this.listen();
      await this.nativeBridge.startScan({ formats: this.formats(), lensFacing: this.lensFacing() });
      const { nativeBridge } = this;
      const bounds = [nativeBridge.getMinZoomRatio(), nativeBridge.getMaxZoomRatio()];
      const [min, max] = await Promise.all(bounds);
      this.zoom.set({ min, max });
    } catch (error) {
      console.warn('The scanner does not start', error);
      this.fail();
    }
  }

  private listen(): void {
    const place = this.frame().nativeElement.getBoundingClientRect();
    this.nativeBridge
      .scannedCodes()
      .pipe(
        filter((code) => isInFrame(code, place, devicePixelRatio)),
        take(1),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(({ displayValue }) => this.close(displayValue));
  }

  private stopScan(): void {
    document.body.classList.remove('barcode-scanner-active');
    this.nativeBridge
      .stopScan()
      .catch((error: unknown) => console.warn('The scanner does not stop', error));
  }

  private close(barcode: string): void {
    void this.dialog.dismiss({ barcode });
  }

  private fail(): void {
    void this.dialog.dismiss(undefined, 'failed');
  }
}
