/*
 * Frames the limits form as an account page with a heading and an icon; loading, typing and saving
 * happen in UserLimitsComponent.
 */
import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { AccountPageComponent } from '../../shared/page-base/account-page.component';
import { PerSessionDirective } from '../../shared/page-base/per-session.directive';
import { UserLimitsComponent } from './user-limits.component';

/** Where the player limits what he can pay in, bet and lose. */
@Component({
  selector: 'tq-user-limits-page',
  template: `
    <tq-account-page [pageTitle]="title() | translate" icon="icon-limits">
      <tq-user-limits *tqPerSession />
    </tq-account-page>
  `,
  imports: [AccountPageComponent, PerSessionDirective, TranslatePipe, UserLimitsComponent],
})
export class UserLimitsPageComponent {
  private readonly viewTypeService = inject(ViewTypeService);
  /**
   * Yields a translation key, not a text: the template still pipes it through translate. On a
   * desktop view 'profile_menu.limits' is taken, on the others 'router.profile.limits'.
   */
  protected readonly title = computed(() =>
    this.viewTypeService.isViewTypeDesktop() ? 'profile_menu.limits' : 'router.profile.limits',
  );
}
