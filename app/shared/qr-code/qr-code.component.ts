import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import encodeQR from 'qr';

/** A text as a QR code. */
@Component({
  selector: 'tq-qr-code',
  template: `<img [src]="picture()" [width]="width()" [alt]="'global.qr_code' | translate" />`,
  styleUrl: './qr-code.component.css',
  imports: [TranslatePipe],
})
export class QrCodeComponent {
  readonly value = input.required<string>();
  readonly width = input(256);

  /** A small picture that the browser enlarges, so that the squares stay sharp. */
  protected readonly picture = computed(() => encodeQR(this.value(), 'data-url', { ecc: 'low' }));
}
