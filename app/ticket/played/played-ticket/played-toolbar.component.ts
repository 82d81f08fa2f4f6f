import { Component, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { textOf } from '../../../platform/base/configuration/settings';
import { pageAddress } from '../../../platform/base/outside/outside-address';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { NativeBridge } from '../../../platform/native/native-bridge';
import type { PlayedTicket } from '../../../platform/ticket/played-ticket';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { DialogCloseComponent } from '../../../shared/dialogs/dialog-close/dialog-close.component';
import { InAppBrowserService } from '../../../shared/links/in-app-browser.service';
import { AppNavigationRoutes } from '../../../shared/routes/app-navigation-routes';
import { ShareService } from '../../../shared/sharing/share.service';
import { SlipReplacingService } from '../../handler/slip-replacing.service';
import { ResultBellComponent } from './result-bell.component';

/** The buttons for a placed ticket as a whole. */
@Component({
  selector: 'tq-played-toolbar',
  templateUrl: './played-toolbar.component.html',
  styleUrl: './played-toolbar.component.css',
  imports: [DialogCloseComponent, ResultBellComponent, TranslatePipe],
})
export class PlayedToolbarComponent {
  private readonly ticketService = inject(TicketService);
  private readonly slipReplacingService = inject(SlipReplacingService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly navController = inject(NavController);
  private readonly dialog = inject(IonModalToken);
  private readonly translateService = inject(TranslateService);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly shareService = inject(ShareService);
  private readonly nativeBridge = inject(NativeBridge);

  readonly ticket = input.required<PlayedTicket>();
  readonly isExpress = input(false);

  protected readonly shareLink = textOf('ticketStatusShareLink');

  protected canCopy(): boolean {
    return this.ticketService.checkTicketForCopy(this.ticket());
  }

  protected async copyToTicket(): Promise<void> {
    if (!(await this.slipReplacingService.fillSlip(this.ticket()))) return;
    const { TICKET, OFFER } = AppNavigationRoutes;
    const isPhone = this.viewTypeService.isViewTypeMobile();
    void this.navController.navigateBack(isPhone ? TICKET : OFFER);
    void this.dialog.dismiss('copy-ticket');
  }

  protected async share(): Promise<void> {
    const language = this.translateService.getCurrentLang() ?? '';
    const url = pageAddress(`${this.shareLink}${this.ticket().uuid}?lang=${language}`)?.href;
    if (!url) return;
    if (this.viewTypeService.isViewTypeDesktop()) {
      return this.inAppBrowserService.openExternalLinkInDefaultBrowser(url);
    }
    try {
      if (this.nativeBridge.getPlatform() === 'web')
        await navigator.share?.({ title: '', text: '', url });
      else if (await this.shareService.canShare()) await this.shareService.shareUrl(url);
    } catch (error) {
      // The browser also rejects when the player closes the list of programs.
      console.info('Ticket not shared', error);
    }
  }
}
