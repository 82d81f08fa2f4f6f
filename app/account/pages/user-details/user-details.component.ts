import { Component, computed, effect, inject, input, signal } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { LoginService } from '../../../platform/account/login.service';
import type { UserDetails } from '../../../platform/account/player-records';
import { UserDetailsService } from '../../../platform/account/user-details.service';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { ModalsHelperService } from '../../../shared/dialogs/modals-helper.service';
import { desktopSections, phoneSections } from './detail-rows';

/** The player's data, to read only. On the desktop a link leads to the change of the password. */
@Component({
  selector: 'tq-user-details',
  templateUrl: './user-details.component.html',
  styleUrl: './user-details.component.css',
  imports: [TranslatePipe],
})
export class UserDetailsComponent {
  private readonly translateService = inject(TranslateService);
  private readonly loginService = inject(LoginService);
  private readonly modalsHelperService = inject(ModalsHelperService);
  protected readonly viewTypeService = inject(ViewTypeService);

  /** null when the operator no longer knows the session: the player is then logged out. */
  readonly userDetails = input.required<UserDetails | null>();

  /** Name of each country by its code. Until the list has arrived, the code stands for the name. */
  private readonly countries = signal<Record<string, string> | null>(null);

  protected readonly sections = computed(() => {
    const details = this.userDetails();
    if (!details) return [];
    const arrange = this.viewTypeService.isViewTypeMobile() ? phoneSections : desktopSections;
    const countries = this.countries();
    const gender = details.gender === 'F' ? 'F' : 'M';
    return arrange(details, {
      country: countries ? (countries[details.country] ?? '') : details.country,
      gender: this.translateService.instant(`profile.details_gender_${gender}`) as string,
    });
  });

  constructor() {
    effect(() => {
      if (!this.userDetails()) this.loginService.logout();
    });
    void inject(UserDetailsService)
      .getListOfCountries()
      .then((countries) =>
        this.countries.set(Object.keys(countries).length > 0 ? countries : null),
      );
  }

  protected async openChangePasswordModal(): Promise<void> {
    await this.modalsHelperService.closeCurrentModal();
    await this.modalsHelperService.openCustomModal({
      component: import('../change-password/change-password.component').then(
        (file) => file.ChangePasswordComponent,
      ),
      cssClass: 'custom-modal login custom-modal-reset-password-profile',
    });
  }
}
