import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { UserService } from '../../../platform/account/user.service';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { Loaded } from '../../../shared/loaded';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { AccountPageComponent } from '../../../shared/page-base/account-page.component';
import { UserSettingsComponent } from '../user-settings/user-settings.component';
import { UserDetailsComponent } from './user-details.component';

/** What the operator knows about the player. */
@Component({
  selector: 'tq-user-details-page',
  templateUrl: './user-details-page.component.html',
  imports: [
    AccountPageComponent,
    NotLoadedComponent,
    TranslatePipe,
    UserDetailsComponent,
    UserSettingsComponent,
  ],
})
export class UserDetailsPageComponent {
  private readonly userService = inject(UserService);
  protected readonly viewTypeService = inject(ViewTypeService);

  protected readonly loaded = new Loaded(() => this.userService.getUserDetailsForm()).perSession();

  /** The page stays alive in the stack, and the details may have changed before the player comes back. */
  ionViewWillEnter(): void {
    this.loaded.load();
  }
}
