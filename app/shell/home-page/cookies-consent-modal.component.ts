/*
 * Shows the question about cookies with a button to agree and, where there is a content site, a
 * link to the policy. The buttons do not close the card themselves. It closes when the cookie
 * service reports an answer, so it makes no difference whether that answer was given here or among
 * the boxes of the policy.
 */
import { afterNextRender, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { CookiesPolicyService } from '../../platform/base/outside/cookies-policy.service';
import { hasContentSite } from '../../platform/content/content-site';
import { leavePageInUse } from '../../shared/dialogs/name-dialog';
import { ExternalOpeningService } from '../../shared/links/external-opening.service';

/** The card that asks for consent. It stays beside the policy, whose boxes are another way to answer. */
@Component({
  selector: 'tq-cookies-consent-modal',
  template: `
    <p>
      {{ 'coockie.consent.msg' | translate }}
      @if (hasPolicy) {
        <button type="button" class="text-link" (click)="readPolicy()">
          {{ 'cookies_policy.show_more' | translate }}
        </button>
      }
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

  /** The policy is a page of the operator's content site. */
  protected readonly hasPolicy = hasContentSite();

  /**
   * takeUntilDestroyed() without an argument needs the injection context, so the subscription has
   * to be made in the constructor. It ends with the card, and a later answer cannot dismiss a
   * dialog that is gone.
   */
  constructor() {
    afterNextRender(() => leavePageInUse(this.dialog));
    this.cookiesPolicyService
      .whenAnswered()
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.dialog.dismiss());
  }

  /**
   * The card stays open meanwhile, because reading is not an answer.
   */
  protected readPolicy(): void {
    void this.externalOpeningService.openExternalSinglePage('cookies-policy');
  }

  /**
   * There is no dismiss() here on purpose: the subscription in the constructor is the one place
   * that closes the card.
   */
  protected consent(): void {
    this.cookiesPolicyService.doConsent(true);
  }
}
