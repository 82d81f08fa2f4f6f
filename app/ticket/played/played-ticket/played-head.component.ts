import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CurrencyFormatPipe } from '../../../platform/base/figures/currency-format.pipe';
import { toClockTime, toDayAndMonth } from '../../../platform/base/figures/local-time';
import { pageAddress } from '../../../platform/base/outside/outside-address';
import type { PlayedTicket } from '../../../platform/ticket/played-ticket';
import { UisQrCodeService } from '../../../shared/dialogs/qr-modal/uis-qr-code.service';
import { InAppBrowserService } from '../../../shared/links/in-app-browser.service';
import { ticketKind } from './ticket-kind';

/** The head of a played ticket: its code, when it was placed, and its state. */
@Component({
  selector: 'tq-played-head',
  templateUrl: './played-head.component.html',
  styleUrls: ['../ticket-status.css', './played-head.component.css'],
  imports: [CurrencyFormatPipe, TranslatePipe],
  host: { '[class.won]': 'isWon()' },
})
export class PlayedHeadComponent {
  private readonly uisQrCodeService = inject(UisQrCodeService);
  private readonly inAppBrowserService = inject(InAppBrowserService);

  readonly ticket = input.required<PlayedTicket>();
  readonly isExpress = input(false);

  protected readonly hasQrCode = this.uisQrCodeService.isOn;
  protected readonly kind = computed(() => ticketKind(this.ticket().ticketStatusSystem));
  protected readonly isWon = computed(() => this.ticket().pTicketStatusSort === 2);
  protected readonly contestAddress = computed(
    () => pageAddress(this.ticket().extContestRegUrl ?? '')?.href,
  );
  protected readonly placed = computed(() => {
    const { creationDate } = this.ticket();
    const year = String(new Date(creationDate).getFullYear()).slice(-2);
    return { day: `${toDayAndMonth(creationDate)}/${year}`, time: toClockTime(creationDate) };
  });

  protected showQrCode(): void {
    this.uisQrCodeService.open(this.ticket().uisQrUrl);
  }

  protected openContest(address: string): void {
    void this.inAppBrowserService.openInNewTab(address);
  }
}
