import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { NotificationService } from '../../../platform/account/notification.service';
import { UserInfoService } from '../../../platform/account/user-info.service';
import { isOn } from '../../../platform/base/configuration/settings';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { OptionListComponent } from '../../../shared/option-list/option-list.component';
import type { ProfileOption } from '../../../shared/option-list/profile-option';
import { AccountPageComponent } from '../../../shared/page-base/account-page.component';
import { AppNavigationRoutes } from '../../../shared/routes/app-navigation-routes';
import { accountMenu } from '../options/profile-lists';

/** The phone's menu of the account pages. The desktop has it in the column beside them. */
@Component({
  selector: 'tq-user-account',
  template: `
    @if (viewTypeService.isViewTypeMobile()) {
      <tq-account-page [pageTitle]="'pio-profile-user-account' | translate">
        <tq-option-list list="phone" [options]="options()" (picked)="open($event)" />
      </tq-account-page>
    }
  `,
  imports: [AccountPageComponent, OptionListComponent, TranslatePipe],
})
export class UserAccountComponent {
  private readonly navController = inject(NavController);
  protected readonly viewTypeService = inject(ViewTypeService);

  private readonly player = toSignal(inject(UserInfoService).getUserInfoSubs());
  private readonly unreadNotifications = toSignal(
    inject(NotificationService).getUnreadNotifications(),
    { initialValue: 0 },
  );
  private readonly canSelfExclude = isOn('self_exclude_enable');

  protected readonly options = computed(() =>
    accountMenu({
      registrationStatus: this.player()?.registrationStatus,
      canSelfExclude: this.canSelfExclude,
      unreadNotifications: this.unreadNotifications(),
    }),
  );

  protected open({ route }: ProfileOption): void {
    void this.navController.navigateForward(AppNavigationRoutes[route!]);
  }
}
