import { Component, DestroyRef, ElementRef, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { waitsForApproval } from '../../../platform/account/player-records';
import { AppVersion } from '../../../platform/base/configuration/app-version';
import { textOf } from '../../../platform/base/configuration/settings';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { SiteInfoMessageService } from '../../../platform/start-up/site-info-message.service';
import { InAppBrowserService } from '../../../shared/links/in-app-browser.service';
import { serverText } from '../../../shared/markup/server-text';
import { compareVersion } from '../../../shared/platform-checks/compare-version';
import { PlatformService } from '../../../shared/platform-checks/platform.service';
import { RegistrationReminderService } from '../registration-reminder.service';
import { ModelInfoMessageComponent } from './model-info-message.component';
import { PauseNoticeService } from './pause-notice.service';

/** Messages that the player should see on every page, one per line under the header. */
@Component({
  selector: 'tq-header-notices',
  templateUrl: './header-notices.component.html',
  styleUrls: ['./info-message.css', './header-notices.component.css'],
  imports: [ModelInfoMessageComponent, TranslatePipe],
})
export class HeaderNoticesComponent {
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly isIosApplication = inject(PlatformService).isIosApplication();
  private readonly storeAddress = textOf('newVersionUrlIOS');
  protected readonly viewTypeService = inject(ViewTypeService);
  protected readonly registrationReminder = inject(RegistrationReminderService);
  protected readonly pauseNotice = inject(PauseNoticeService);
  protected readonly siteInfoMessage = toSignal(
    inject(SiteInfoMessageService).siteInfoMessageChanged,
  );
  protected readonly text = serverText;

  constructor() {
    this.pauseNotice.refresh();
    this.tellHeight();
  }

  protected waitsForApproval(): boolean {
    return this.registrationReminder.player()?.registrationStatus === waitsForApproval;
  }

  protected checkForIosAppUpdate(): boolean {
    const newest = textOf('OVIX2_IOS_VERSION');
    return (
      this.isIosApplication &&
      Boolean(this.storeAddress) &&
      typeof newest === 'string' &&
      newest !== '' &&
      compareVersion(AppVersion, newest) < 0
    );
  }

  protected openIosAppStore(): void {
    this.inAppBrowserService.openExternalLinkInDefault(this.storeAddress ?? '');
  }

  /** The desktop's columns fill the window below header and notices, so they need this height. */
  private tellHeight(): void {
    const notices = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const size = new ResizeObserver(() => {
      const { style } = document.documentElement;
      style.setProperty('--notices-h', `${notices.offsetHeight}px`);
    });
    size.observe(notices);
    inject(DestroyRef).onDestroy(() => size.disconnect());
  }
}
