import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { WayBackService } from '../../../shared/links/way-back.service';

/** The title of a list on the phone, which leads back to where the list was chosen. */
@Component({
  selector: 'tq-back-row',
  template: `
    <button type="button" (click)="backToSportOfferOverview()">
      <i class="icon-arrow-left" role="img" [attr.aria-label]="'global.back' | translate"></i>
      <ng-content />
    </button>
  `,
  styleUrl: './back-row.component.css',
  imports: [TranslatePipe],
})
export class BackRowComponent {
  private readonly wayBackService = inject(WayBackService);

  /** Where it leads from a page that was opened by its address, and so has nothing behind it. */
  readonly fallback = input.required<string>();

  protected backToSportOfferOverview(): void {
    this.wayBackService.goBack(this.fallback());
  }
}
