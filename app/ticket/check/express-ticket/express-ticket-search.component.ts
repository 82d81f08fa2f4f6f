import { Component, inject, signal } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { finalize, of, switchMap } from 'rxjs';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import type { PlayedTicket } from '../../../platform/ticket/played-ticket';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { XTicketService } from '../../../platform/ticket/x-ticket.service';
import { ModalsHelperService } from '../../../shared/dialogs/modals-helper.service';
import { AppNavigationRoutes } from '../../../shared/routes/app-navigation-routes';
import { SlipReplacingService } from '../../handler/slip-replacing.service';
import { CodeFieldComponent } from '../code-field/code-field.component';
import { FoldTitleComponent } from '../fold-title/fold-title.component';
import { expressCodeRules } from '../ticket-code';

/** Puts the picks of a saved ticket on the slip. */
@Component({
  selector: 'tq-express-ticket-search',
  templateUrl: './express-ticket-search.component.html',
  styleUrl: '../check-form.css',
  imports: [CodeFieldComponent, FoldTitleComponent, ReactiveFormsModule, TranslatePipe],
  host: { '[class.side-block]': 'viewTypeService.isViewTypeDesktop()' },
})
export class ExpressTicketSearchComponent {
  private readonly xTicketService = inject(XTicketService);
  private readonly ticketService = inject(TicketService);
  private readonly slipReplacingService = inject(SlipReplacingService);
  private readonly modalsHelperService = inject(ModalsHelperService);
  private readonly translateService = inject(TranslateService);
  private readonly navController = inject(NavController);
  protected readonly viewTypeService = inject(ViewTypeService);

  protected readonly expressTicketStatusForm = inject(NonNullableFormBuilder).group({
    code: ['', expressCodeRules],
  });
  protected readonly hideExpressTicket = signal(false);
  protected readonly isSearching = signal(false);

  /**
   * The player may leave this page while the answer is on its way. The slip is filled all the same, and he is
   * asked there when it has other picks.
   */
  protected getXTicket(): void {
    if (this.expressTicketStatusForm.invalid || this.isSearching()) return;
    this.isSearching.set(true);
    const { code } = this.expressTicketStatusForm.getRawValue();
    this.xTicketService
      .getXTicketByCode(code.trim())
      .pipe(
        switchMap((reply) => {
          const isFound = reply?.status.ovixResponseStatus === 'OK';
          if (reply && !isFound) this.refuse(reply.status.message);
          return isFound && reply.iTicket
            ? this.xTicketService.getTranslatedXTicketByUuid(reply.iTicket.uuid)
            : of(null);
        }),
        finalize(() => this.isSearching.set(false)),
      )
      .subscribe({
        next: (ticket) => ticket && void this.fillSlip(ticket),
        error: () => this.refuse(this.translateService.instant('ticket.no_answer') as string),
      });
  }

  private async fillSlip(ticket: PlayedTicket): Promise<void> {
    // No match of the saved ticket can still be played. Copying it would only empty the player's slip.
    if (!this.ticketService.checkTicketForCopy(ticket)) {
      return this.refuse(this.translateService.instant('ticket.express_over') as string);
    }
    if (!(await this.slipReplacingService.fillSlip(ticket))) return;
    this.expressTicketStatusForm.reset();
    if (this.viewTypeService.isViewTypeMobile()) {
      void this.navController.navigateForward(AppNavigationRoutes.TICKET);
    }
  }

  private refuse(message = ''): void {
    void this.modalsHelperService.openTicketStatusModal('', message, false);
  }
}
