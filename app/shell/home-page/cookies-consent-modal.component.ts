import { afterNextRender, Component, inject } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { CookiesPolicyService } from '../../platform/start-up/cookies-policy.service';
import { leavePageInUse } from '../../shared/dialogs/name-dialog';
import { ExternalOpeningService } from '../../shared/links/external-opening.service';

/** The card that asks for consent; reading the policy counts as an answer too. */
@Component({
  selector: 'tq-cookies-consent-modal',
  template: `
    <p>
      {{ 'coockie.consent.msg' | translate }}&nbsp;
      <button type="button" class="text-link" (click)="readPolicy()">
        {{ 'cookies_policy.show_more' | translate }}
      </button>
    </p>
    <button type="button" class="btn btn--main" (click)="consent()">
      {{ 'coockie.consent.confirm' | translate }}
    </button>
  `,
  styleUrl: './cookies-consent-modal.component.css',
  imports: [TranslatePipe],
})
export class CookiesConsentModalComponent {
  private readonly dialog = inject(IonModalToken);
  private readonly cookiesPolicyService = inject(CookiesPolicyService);
  private readonly externalOpeningService = inject(ExternalOpeningService);

  constructor() {
    afterNextRender(() => leavePageInUse(this.dialog));
  }

  protected readPolicy(): void {
    void this.externalOpeningService.openExternalSinglePage('cookies-policy');
    this.consent();
  }

  protected consent(): void {
    this.cookiesPolicyService.doConsent(true);
    void this.dialog.dismiss();
  }
}
