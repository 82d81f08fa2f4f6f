import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { WayBackService } from '../../../shared/links/way-back.service';

/**
 * The title of a list on the phone. A tap on it leads back to the page where the player chose the list.
 */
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

  /**
   * Path that the title leads to when the visit began on this page and there is no page to go back to.
   */
  readonly fallback = input.required<string>();

  protected backToSportOfferOverview(): void {
    this.wayBackService.goBack(this.fallback());
  }
}
