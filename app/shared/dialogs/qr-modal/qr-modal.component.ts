import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { QrCodeComponent } from '../../qr-code/qr-code.component';
import { DialogTitleComponent } from '../dialog-title/dialog-title.component';

@Component({
  selector: 'tq-qr-modal',
  template: `
    <tq-dialog-title [heading]="'global.qr_code' | translate" />
    @if (qrUrl(); as qrUrl) {
      <div class="register-qr-code--wrap">
        <tq-qr-code class="register-qr-code" [value]="qrUrl" [width]="512" />
      </div>
    }
  `,
  styleUrl: './qr-modal.component.css',
  imports: [DialogTitleComponent, QrCodeComponent, TranslatePipe],
})
export class QrModalComponent {
  readonly qrUrl = input<string | null>();
}
