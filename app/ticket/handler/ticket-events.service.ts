import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';
import {
  concatMap,
  exhaustMap,
  filter,
  firstValueFrom,
  fromEvent,
  merge,
  ReplaySubject,
  Subject,
} from 'rxjs';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import type { CashoutRequest, PrepaymentOffer } from '../../platform/ticket/cash-out';
import { PrepayoutHelperService } from '../../platform/ticket/prepayout-helper.service';
import type { CashoutNews } from '../../platform/ticket/prepayout.service';
import { TicketAuthHelperService } from '../../platform/ticket/ticket-auth-helper.service';
import type {
  ChangedTicketEvent,
  ExpressTicketEvent,
  LoadingEvent,
  MenuEvent,
  NavigateEvent,
} from '../../platform/ticket/ticket-events';
import type { TicketAlert } from '../../platform/ticket/ticket-messages.service';
import { TicketMessagesService } from '../../platform/ticket/ticket-messages.service';
import type { ChangeReply } from '../../platform/ticket/ticket-orders.service';
import { TicketSubmissionService } from '../../platform/ticket/ticket-submission.service';
import { TicketService } from '../../platform/ticket/ticket.service';
import { afterFirstScreen } from '../../shared/after-first-screen';
import { latePart } from '../../shared/client-parts';
import { keepUntilRead } from '../../shared/dialogs/close-with-page';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { KioskHandlerService } from '../../shared/kiosk/kiosk-handler.service';
import { WayBackService } from '../../shared/links/way-back.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { CashOutQuestionComponent } from './cash-out-question/cash-out-question.component';
import { ResultsNotificationService } from './results-notification.service';
import { UnansweredChangeService } from './ticket-auth/unanswered-change.service';
import { TicketNotificationModalComponent } from './ticket-notification-modal/ticket-notification-modal.component';

/** Questions about money close only when the player answers or their time is over. */
const decision = {
  showBackdrop: false,
  backdropDismiss: false,
  cssClass: 'ticket-auth-modal',
};

const soldMs = 5000;

interface ShownOffer {
  /** Emits to close this offer, even when its dialog is still opening. */
  replaced: Subject<void>;
  /**
   * This offer tells the player that nothing was paid, and he has neither answered it nor let it run out.
   */
  tellsUnpaid: boolean;
}

/** Shows the player what happens to his tickets, and passes his answers on. */
@Service()
export class TicketEventsService {
  private readonly ticketService = inject(TicketService);
  private readonly ticketSubmissionService = inject(TicketSubmissionService);
  private readonly ticketMessagesService = inject(TicketMessagesService);
  private readonly ticketAuthHelperService = inject(TicketAuthHelperService);
  private readonly prepayoutHelperService = inject(PrepayoutHelperService);
  private readonly dialogService = inject(DialogService);
  private readonly router = inject(Router);
  private readonly navController = inject(NavController);
  private readonly wayBackService = inject(WayBackService);
  private readonly menuController = inject(MenuController);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly kioskHandlerService = inject(KioskHandlerService);
  private readonly resultsNotificationService = inject(ResultsNotificationService);
  private readonly unansweredChangeService = inject(UnansweredChangeService);

  private readonly indicators: HTMLIonLoadingElement[] = [];
  /**
   * Indicators open and close one after the other. A fast answer would otherwise not
   * find the one to close.
   */
  private readonly loading = new Subject<LoadingEvent>();
  /** The newest cash-out offer of each ticket. */
  private readonly offers = new Map<string, ShownOffer>();

  listen(): void {
    this.resultsNotificationService.initMatchMap();
    const { ticketService, ticketMessagesService, ticketAuthHelperService } = this;
    this.prepayoutHelperService
      .submitPrePayoutAlertSubjectSubscribe()
      // The second half of a double tap does not ask again.
      .pipe(exhaustMap((request) => this.confirmCashout(request).catch(reportError)))
      .subscribe();
    ticketAuthHelperService
      .ticketAuthModalSubscribe()
      .subscribe((event) => void this.showChangedTicket(event));
    merge(
      this.loading,
      this.prepayoutHelperService.loadingSubscribe(),
      ticketService.loadingSubscribe(),
      ticketAuthHelperService.loadingSubscribe(),
    )
      // When the indicator cannot be loaded, the slip itself still shows that it is being placed.
      .pipe(concatMap((event) => this.showLoading(event).catch(() => undefined)))
      .subscribe();
    ticketService.setSystemLogic({
      disableMultibetForRegularTicket: false,
      defaultSystemForAddedTip: '1',
      defaultHitForNewSystems: 1,
    });
    this.prepayoutHelperService
      .ticketPrepayoutModalSubscribe()
      .subscribe((offer) => void this.showCashoutOffer(offer));
    ticketMessagesService
      .ticketAlertSubscribe()
      .subscribe((alert) => void this.showTicketAlert(alert));
    ticketMessagesService
      .expressTicketAlertSubscribe()
      .subscribe((ticket) => void this.showExpressTicket(ticket));
    ticketService
      .resultNotificationSubscribe()
      .subscribe(({ currentTicketUuid }) =>
        this.resultsNotificationService.subscribeTicketForResNotifications(currentTicketUuid),
      );
    ticketService.navigateSubscribe().subscribe((event) => this.navigate(event));
    merge(ticketService.backSubscribe(), ticketAuthHelperService.backSubscribe())
      // On the desktop the slip is a column beside the page.
      .pipe(filter((event) => event === 'back' && this.viewTypeService.isViewTypeMobile()))
      .subscribe(() => this.wayBackService.goBack(AppNavigationRoutes.OFFER));
    merge(ticketService.menuSubscribe(), ticketAuthHelperService.menuSubscribe()).subscribe(
      (event) => this.handleMenuData(event),
    );
    this.ticketSubmissionService.watchOrders();
    this.prepayoutHelperService.watchCashouts();
    this.unansweredChangeService.tell();
    // A slip that was kept from an earlier visit can be placed with one tap.
    if (this.ticketService.getTicket().systems.size > 0) this.prepareDialogs();
    else afterFirstScreen(() => this.prepareDialogs());
  }

  /**
   * Loads the code of dialogs ahead. When the connection breaks while money is on its way, the player must
   * still be told.
   */
  private prepareDialogs(): void {
    void this.whenDialogsCanOpen();
  }

  private whenDialogsCanOpen(): Promise<void> {
    return firstValueFrom(latePart(() => this.dialogService.prepare()));
  }

  private async confirmCashout(request: CashoutRequest): Promise<void> {
    this.prepareDialogs();
    const ticket = await this.dialogService.getTopDialog();
    const question = await this.dialogService.openDialog({
      component: CashOutQuestionComponent,
      componentProps: { request },
      cssClass: 'popup-modal',
      page: this.router.url,
    });
    // The amount may have changed while the question was open.
    const { data: confirmed } = await question.onDidDismiss<CashoutRequest | undefined>();
    if (!confirmed) return;
    await this.prepayoutHelperService.submitPrePayoutAlertHandlerInvoke(confirmed);
    void ticket?.dismiss();
  }

  private async showCashoutOffer(offer: PrepaymentOffer): Promise<void> {
    const { ticketUuid, prepaymentUuid, proposedPayout, requestDeadline } = offer;
    const before = this.offers.get(ticketUuid);
    const isNewPrice = Boolean(offer.isNewPrice || before?.tellsUnpaid);
    const shown: ShownOffer = { replaced: new ReplaySubject(1), tellsUnpaid: isNewPrice };
    before?.replaced.next();
    this.offers.set(ticketUuid, shown);
    const dialog = await this.dialogService.openDialog({
      ...decision,
      component: import('./ticket-prepayment/ticket-prepayment.component').then(
        (file) => file.TicketPrepaymentComponent,
      ),
      componentProps: {
        ticketUuid,
        prepaymentUuid,
        proposedPayout,
        requestDeadline,
        isNewPrice,
        replaced: shown.replaced,
        onAnswer: () => (shown.tellsUnpaid = false),
      },
    });
    void whenLookedAt().then(offer.seen);
    const result = await dialog.onDidDismiss<CashoutNews | undefined>();
    shown.tellsUnpaid = false;
    this.prepayoutHelperService.ticketPrepayoutModalHandlerInvoke(result);
  }

  private async showChangedTicket(event: ChangedTicketEvent): Promise<void> {
    const { ticketUuid, denied, isBetBuilder } = event;
    // Noted before the dialog has opened, since that may take long.
    this.unansweredChangeService.remember(ticketUuid);
    const overtaken = new ReplaySubject<unknown>(1);
    const watch = this.unansweredChangeService.overtaken.subscribe(overtaken);
    const { data } = await this.dialogService
      .openDialog({
        ...decision,
        component: import('./ticket-auth/ticket-auth.component').then(
          (file) => file.TicketAuthComponent,
        ),
        componentProps: { ticketUuid, denied, overtaken },
      })
      .then((dialog) => dialog.onDidDismiss<ChangeReply | undefined>())
      .catch((error: unknown) => {
        this.unansweredChangeService.tell();
        throw error;
      })
      .finally(() => watch.unsubscribe());
    if (!data) return;
    this.ticketAuthHelperService.ticketAuthModalHandlerInvoke({
      dataReturned: { data },
      isBetBuilder,
    });
  }

  private async showExpressTicket(ticket: ExpressTicketEvent): Promise<void> {
    const dialog = await this.dialogService.openDialog({
      component: import('./express-ticket-modal/express-ticket-modal.component').then(
        (file) => file.ExpressTicketModalComponent,
      ),
      componentProps: {
        title: ticket.title,
        confirmMessage: ticket.confirmMessageTranslation,
        confirmCode: ticket.confirmCodeTranslation,
        ticketCode: ticket.ticketCode,
      },
      cssClass: 'custom-modal',
      isUnasked: true,
    });
    await dialog.onDidDismiss();
    this.ticketMessagesService.expressTicketAlertHandlerInvoke();
  }

  private async showLoading({ status, message }: LoadingEvent): Promise<void> {
    if (status) {
      const cssClass = 'loading-spinner--custom';
      this.indicators.push(await this.dialogService.openLoading({ message, cssClass }));
    } else await this.indicators.pop()?.dismiss();
  }

  private async showTicketAlert(alert: TicketAlert): Promise<void> {
    // Done first, because from now on the player's taps belong to the next ticket.
    if (alert.alertMark === 'success') this.ticketService.newTicket();
    const { message, alertMark } = alert;
    // After a bet within the first seconds of a visit, the connection may break before the code has arrived.
    await this.whenDialogsCanOpen();
    const isKiosk = this.kioskHandlerService.isKioskMode();
    if (isKiosk && alertMark === 'success') return this.tellSold(alert);
    // Money comes into a terminal as banknotes.
    const alertButtons = (!isKiosk && alert.alertButtons) || ['OK'];
    const dialog = await this.dialogService.openDialog({
      component: TicketNotificationModalComponent,
      componentProps: {
        message,
        alertMark,
        showIcon: true,
        buttons: alertButtons.map((button) =>
          button === 'OK' ? { text: 'OK', handler: () => undefined } : button,
        ),
      },
      cssClass: 'popup-modal slip-message',
      isUnasked: true,
    });
    keepUntilRead(dialog, message);
    void whenLookedAt().then(alert.seen);
    this.loading.next({ status: false, message: '' });
    const outdated = alert.until?.subscribe(() => void dialog.dismiss());
    await dialog.onDidDismiss();
    outdated?.unsubscribe();
  }

  /** On a betting-shop terminal the host prints the ticket and says so. A second question would be too many. */
  private async tellSold({ message, seen }: TicketAlert): Promise<void> {
    await this.dialogService.openToast({ message, duration: soldMs });
    void whenLookedAt().then(seen);
    this.loading.next({ status: false, message: '' });
  }

  private navigate({ type, route }: NavigateEvent): void {
    if (type === 'forward') void this.navController.navigateForward(route ?? '');
    if (type === 'bank-payin')
      void this.navController.navigateForward(AppNavigationRoutes.BANK_PAYIN);
  }

  private handleMenuData({ type, menuId }: MenuEvent): void {
    if (type === 'close') void this.menuController.close(menuId);
    if (type === 'toggle') void this.menuController.toggle(menuId);
  }
}

/**
 * Waits until the player sees the page. The browser may discard a page in the background, and its message
 * with it.
 */
async function whenLookedAt(): Promise<void> {
  if (document.hidden) await firstValueFrom(fromEvent(document, 'visibilitychange'));
}
