import { Component, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { NavService } from '../../links/nav.service';
import { DialogCloseComponent } from '../dialog-close/dialog-close.component';

/** A picture in a dialog. A tap on it opens its offer and closes the dialog. */
@Component({
  selector: 'tq-promo-image',
  template: `
    <tq-dialog-close class="custom-modal--close-no-toolbar" />
    <button type="button" class="promo-image" (click)="follow()">
      <img [src]="promoUrl()" [alt]="name() || ('global.more-info' | translate)" />
    </button>
  `,
  styleUrl: './promo-image.component.css',
  imports: [DialogCloseComponent, TranslatePipe],
})
export class PromoImageComponent {
  private readonly dialog = inject(IonModalToken);
  private readonly navService = inject(NavService);

  readonly promoUrl = input.required<string>();
  readonly targetUrl = input<string | null>();
  /** What the picture offers. */
  readonly name = input('');

  protected follow(): void {
    const targetUrl = this.targetUrl();
    if (targetUrl) this.navService.openLink(targetUrl, 'browser');
    void this.dialog.dismiss();
  }
}
