import { Component, inject, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { Subject, switchMap } from 'rxjs';
import { UserService } from '../../../platform/account/user.service';
import { LoadState } from '../../../shared/load-state';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { AccountPageComponent } from '../../../shared/page-base/account-page.component';
import { UserSettingsComponent } from './user-settings.component';

/** The settings as a page of the phone. The desktop has them under the player's details. */
@Component({
  selector: 'tq-user-settings-page',
  template: `
    <tq-account-page [pageTitle]="'profile_menu.settings' | translate">
      @if (userDetails(); as details) {
        <tq-user-settings [userDetails]="details" />
      } @else if (loading.hasFailed()) {
        <tq-not-loaded text="user_settings.not_loaded" (tryAgain)="load()" />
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

  private readonly loads = new Subject<void>();
  protected readonly loading = new LoadState();
  protected readonly userDetails = toSignal(
    this.loads.pipe(switchMap(() => this.loading.watch(this.userService.getUserDetailsForm()))),
  );

  /** The page stays alive in the stack, and the settings may have changed before the player comes back. */
  ionViewWillEnter(): void {
    this.load();
    this.userSettingsRef()?.willEnter();
  }

  protected load(): void {
    this.loads.next();
  }
}
