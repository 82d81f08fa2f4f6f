import { Component, inject, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { UserService } from '../../../platform/account/user.service';
import { Loaded } from '../../../shared/loaded';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { AccountPageComponent } from '../../../shared/page-base/account-page.component';
import { UserSettingsComponent } from './user-settings.component';

/** The settings as a page of the phone. The desktop has them under the player's details. */
@Component({
  selector: 'tq-user-settings-page',
  template: `
    <tq-account-page [pageTitle]="'profile_menu.settings' | translate">
      @if (details.get()) {
        <tq-user-settings [details]="details" />
      } @else if (details.hasFailed()) {
        <tq-not-loaded text="user_settings.not_loaded" (tryAgain)="details.load()" />
      } @else {
        <div class="spin spin--list"></div>
      }
    </tq-account-page>
  `,
  styles: 'tq-user-settings { padding: 0 12px 24px; }',
  imports: [AccountPageComponent, NotLoadedComponent, TranslatePipe, UserSettingsComponent],
})
export class UserSettingsPageComponent {
  private readonly userService = inject(UserService);
  private readonly userSettingsRef = viewChild(UserSettingsComponent);

  protected readonly details = new Loaded(() => this.userService.getUserDetailsForm()).perSession();

  /** The page stays alive in the stack, and the settings may have changed before the player comes back. */
  ionViewWillEnter(): void {
    this.details.load();
    this.userSettingsRef()?.willEnter();
  }
}
