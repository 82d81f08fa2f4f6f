import { NgTemplateOutlet } from '@angular/common';
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { settingOf, textOf } from '../../platform/base/configuration/settings';
import { hasContentSite } from '../../platform/content/content-site';
import { firstScreenStands } from '../../shared/after-first-screen';
import { ChatWindowService } from '../../shared/chat/chat-window.service';
import { FaceSwitchComponent } from '../../shared/face-switch/face-switch.component';
import { cardSecurityMarks, paymentMarks } from '../../shared/footer/footer-marks';
import { ExternalOpeningService } from '../../shared/links/external-opening.service';
import { InAppBrowserService } from '../../shared/links/in-app-browser.service';
import { takeOverClick } from '../../shared/links/take-over-click';
import { UtilsService } from '../../shared/platform-checks/utils.service';

/** Pictures of the payment marks in their order here. */
const rows = [
  ['visa', 'mastercard', 'maestro', 'dinacard', 'ipay', 'ips'],
  ['otp-bank', 'allsecure', 'verified-by-visa', 'mastercard-secure'],
];
/** The others lead to the page of their company. */
const marksWithoutLink = ['dinacard', 'ipay', 'ips'];

interface Mark {
  name: string;
  picture: string;
  address?: string;
}

/** The end of the phone's start page: chat, theme, payment marks and the version of the client. */
@Component({
  selector: 'tq-landing-home-footer',
  templateUrl: './landing-home-footer.component.html',
  styleUrl: './landing-home-footer.component.css',
  imports: [FaceSwitchComponent, NgTemplateOutlet, TranslatePipe],
})
export class LandingHomeFooterComponent {
  private readonly chatService = inject(ChatWindowService);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly externalOpeningService = inject(ExternalOpeningService);

  protected readonly hasChat = this.chatService.isEnabled();
  protected readonly version = inject(UtilsService).getClientVersion().value;
  protected readonly markRows = rows.map((row) => row.flatMap(findMark));
  protected readonly firstScreenStands = firstScreenStands;
  /** Within a link, the mark needs no name of its own. */
  protected readonly ageMark: Mark = { name: hasContentSite() ? '' : '18+', picture: 'plus-18' };
  protected readonly responsibleBetting =
    hasContentSite() &&
    `/${this.externalOpeningService.getExternalLinkRoute('responsibleBetting')}`;

  protected toggleChat(): void {
    this.chatService.toggle();
  }

  protected openMark(event: MouseEvent, address: string): void {
    if (takeOverClick(event)) {
      void this.inAppBrowserService.openExternalLinkInDefaultBrowser(address);
    }
  }

  protected openResponsibleBetting(event: MouseEvent): void {
    if (takeOverClick(event)) {
      void this.externalOpeningService.openExternalLinkPage('responsibleBetting');
    }
  }
}

/** The operator lists his payment methods in a text. A mark is shown when its word appears there. */
function findMark(picture: string): Mark[] {
  const mark = [...paymentMarks, ...cardSecurityMarks].find((one) => one.picture === picture);
  if (!mark || !textOf('payingMethodToken').includes(mark.token)) return [];
  const hasLink = !marksWithoutLink.includes(picture);
  const address = hasLink ? settingOf('logoLinks')?.[mark.link ?? ''] : undefined;
  return [{ name: mark.name, picture, address }];
}
