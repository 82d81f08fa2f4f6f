import { Component, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, exhaustMap, of, Subject, switchMap } from 'rxjs';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { WRONG_PIN } from '../../../platform/ticket/played-ticket';
import type { PlayedTicket, TicketStatusReply } from '../../../platform/ticket/played-ticket';
import { TicketStatusService } from '../../../platform/ticket/ticket-status.service';
import { isOnPage, pageOfPress } from '../../../shared/dialogs/belong-to-page';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { ModalsHelperService } from '../../../shared/dialogs/modals-helper.service';
import { UtilsService } from '../../../shared/platform-checks/utils.service';
import { playerText } from '../../../shared/player-text';
import { CodeFieldComponent } from '../code-field/code-field.component';
import { FoldTitleComponent } from '../fold-title/fold-title.component';
import { CameraScanComponent } from '../scan/camera-scan.component';
import { ticketCodeRules, ticketPinRules } from '../ticket-code';

/** Shows a ticket to anybody who has its code and PIN, or its QR code. */
@Component({
  selector: 'tq-ticket-status',
  templateUrl: './ticket-status.component.html',
  styleUrl: '../check-form.css',
  imports: [
    CameraScanComponent,
    CodeFieldComponent,
    FoldTitleComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  host: { '[class.side-block]': 'viewTypeService.isViewTypeDesktop()' },
})
export class TicketStatusComponent {
  private readonly ticketStatusService = inject(TicketStatusService);
  private readonly modalsHelperService = inject(ModalsHelperService);
  private readonly dialogService = inject(DialogService);
  private readonly utilsService = inject(UtilsService);
  protected readonly viewTypeService = inject(ViewTypeService);
  private readonly text = playerText();
  private readonly router = inject(Router);

  protected readonly ticketStatusForm = inject(NonNullableFormBuilder).group({
    code: ['', ticketCodeRules],
    pin: ['', ticketPinRules],
  });
  protected readonly hideTicketStatus = signal(false);
  protected readonly scanActive = signal(false);
  protected readonly hasNoCamera = signal(false);
  protected readonly isChecking = signal(false);

  private readonly camera = viewChild(CameraScanComponent);
  private readonly checks = new Subject<{ code: string; pin: string }>();
  private readonly scannedUuids = new Subject<string>();
  /** Where the player has asked for a ticket. On the desktop, the form stands beside every page. */
  private page: string | undefined;

  constructor() {
    this.checks
      .pipe(
        exhaustMap((value) =>
          this.ticketStatusService
            .getTicketByPinCode({ value })
            .pipe(catchError(() => of(this.noAnswer()))),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((reply) => this.showReply(reply));
    this.scannedUuids
      .pipe(
        switchMap((uuid) =>
          this.ticketStatusService.getTicketByUuid(uuid).pipe(catchError(() => of(null))),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((found) => {
        if (!found) void this.refuse(this.noAnswer().msg);
        else if (found.ITicket.creationDate === null) this.tellNoTicket();
        else this.showTicket(found.ITicket, 'ticket-status-qr-dialog');
      });
  }

  stopScanFromBrowser(): void {
    // Stops the camera directly. A page that the player leaves is not redrawn, so hiding the
    // component would not stop it.
    this.camera()?.stop();
    this.scanActive.set(false);
  }

  protected checkTicketStatus(): void {
    if (this.ticketStatusForm.invalid || this.isChecking()) return;
    this.isChecking.set(true);
    this.page = this.viewTypeService.isViewTypeMobile() ? pageOfPress(this.router) : undefined;
    const { code, pin } = this.ticketStatusForm.getRawValue();
    this.checks.next({ code: code.trim(), pin: pin.trim() });
  }

  protected async scanBarCode(): Promise<void> {
    this.hasNoCamera.set(false);
    // Only the apps have a scanner; browsers use the camera in the page.
    if (this.utilsService.isPlatformBrowser()) return this.scanActive.set(true);
    const dialog = await this.dialogService.openDialog({
      component: import('../scan/barcode-scan-modal.component').then(
        ({ BarcodeScanModalComponent }) => BarcodeScanModalComponent,
      ),
      componentProps: { formats: ['QR_CODE'], lensFacing: 'BACK' },
      cssClass: 'barcode-scanner-modal',
      showBackdrop: false,
    });
    const { data, role } = await dialog.onDidDismiss<{ barcode?: string }>();
    if (role === 'failed') this.giveUpCamera();
    else this.getTicketFromQrCode(data?.barcode);
  }

  protected getTicketFromQrCode(text?: string): void {
    this.scanActive.set(false);
    // The code is an address that ends with the id.
    if (text) this.scannedUuids.next(text.slice(text.lastIndexOf('/') + 1));
  }

  protected giveUpCamera(): void {
    this.scanActive.set(false);
    this.hasNoCamera.set(true);
  }

  private showReply({ status, errorCode, msg, ticket }: TicketStatusReply): void {
    this.isChecking.set(false);
    if (!isOnPage(this.router, this.page)) return;
    if (status === 'OK' && ticket) this.showTicket(ticket, 'ticket-status-dialog');
    if (status !== 'ERROR') return;
    const isWrongPin = errorCode === WRONG_PIN;
    void this.refuse(isWrongPin ? this.text('ticket.input_error_pin') : msg);
  }

  private refuse(message = ''): Promise<void> {
    return this.modalsHelperService.openTicketStatusModal('', message, false);
  }

  private showTicket(ticket: PlayedTicket, cssClass: string): void {
    void this.modalsHelperService.openCustomModal({
      component: import('../../played/played-ticket/played-ticket.component').then(
        ({ PlayedTicketComponent }) => PlayedTicketComponent,
      ),
      componentProps: { ticket, ticketScanned: true, page: 'ticket-status' },
      cssClass: `custom-modal custom-modal_full-height ${cssClass}`,
    });
  }

  private tellNoTicket(): void {
    void this.dialogService.openAlert({
      header: this.text('swipe-menu.ticket_check'),
      message: this.text('ticket_status.not_found'),
      buttons: ['Ok'],
    });
  }

  private noAnswer(): TicketStatusReply {
    return { status: 'ERROR', msg: this.text('ticket.no_answer') };
  }
}
