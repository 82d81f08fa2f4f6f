import {
  inject,
  InjectionToken,
  Injector,
  runInInjectionContext,
  Service,
  Type,
} from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Observable } from 'rxjs';
import { mayPayIn } from '../../platform/account/bank-payin.guard';
import { isSwitchedOn } from '../../platform/base/configuration/settings';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { StateValue } from '../../platform/base/state/state-value';
import { serverText } from '../markup/server-text';
import { AppNavigationRoutes } from '../routes/app-navigation-routes';
import { isOnPage, pageOfPress, partForPress } from './belong-to-page';
import { DialogOptions, DialogService } from './dialog.service';

export interface CustomModalOptions {
  component: DialogOptions['component'];
  /** Inputs of the component by name. */
  componentProps?: Record<string, unknown>;
  cssClass?: string;
  /** Changes nothing: dialogs are always animated. */
  animated?: boolean;
  /** Whether a tap beside the dialog closes it. */
  backdropDismiss?: boolean;
  /** As for every dialog: it closes with the page that has this address. */
  page?: string;
  /** As for every dialog: it takes no press while the player cannot have read it. */
  isUnasked?: boolean;
  /** Sets the loading flag until the dialog is shown or has failed. */
  setLoadingModal?: boolean;
}

/** Arguments of the methods that open a message. */
export type MessageArguments = [
  title: string,
  message: string,
  backToHome?: boolean,
  buttonTitle?: string,
  showCheckMark?: boolean,
];

/** The pay-in page as a dialog that every screen can open. Its area provides the component. */
export const BankPayinPageToken = new InjectionToken<() => Promise<Type<unknown>>>('pay-in page');

const bankPayinDelayMs = 100;

/** Opens the standard dialogs. */
@Service()
export class ModalsHelperService {
  private readonly dialogService = inject(DialogService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);
  private readonly loadingModal = new StateValue(false);
  private bankPayinTimer: ReturnType<typeof setTimeout> | undefined;
  private bankPayinOpening: { page?: string } | undefined;

  openDefaultModal(...message: MessageArguments): Promise<void> {
    const file = import('./default-modal/default-modal.component');
    const component = file.then(({ DefaultModalComponent }) => DefaultModalComponent);
    return this.openMessage(component, '', message);
  }

  openTicketStatusModal(...message: MessageArguments): Promise<void> {
    const file = import('./default-modal/ticket-status-modal.component');
    const component = file.then(({ TicketStatusModalComponent }) => TicketStatusModalComponent);
    return this.openMessage(component, ' ticket-status--modal', message);
  }

  async openExternalLinkInModal(url: string, cssClass?: string): Promise<void> {
    const file = await partForPress(this.router, import('../links/in-app-browser.service'));
    if (file)
      await this.injector.get(file.InAppBrowserService).openExternalLinkInModal(url, cssClass);
  }

  async openPromoImage(image: {
    promoUrl: string;
    targetUrl?: string;
    name?: string;
  }): Promise<void> {
    const file = import('./promo-image/promo-image.component');
    await this.dialogService.openDialog({
      component: file.then(({ PromoImageComponent }) => PromoImageComponent),
      componentProps: image,
      cssClass: 'custom-modal custom-modal-promo',
      backdropDismiss: false,
      isUnasked: true,
      htmlAttributes: { 'aria-label': image.name ?? 'Promo' },
    });
  }

  /** With the reference the caller can close the dialog, or wait until it closes. */
  async openCustomModal(options: CustomModalOptions): Promise<HTMLIonModalElement> {
    if (options.setLoadingModal) this.setLoadingModal(true);
    try {
      return await this.dialogService.openDialog({
        component: options.component,
        componentProps: options.componentProps,
        cssClass: options.cssClass ?? 'custom-modal',
        backdropDismiss: options.backdropDismiss ?? true,
        page: options.page,
        isUnasked: options.isUnasked,
      });
    } finally {
      if (options.setLoadingModal) this.setLoadingModal(false);
    }
  }

  /** Several taps in a row open only one dialog. It replaces the dialog on top. */
  openBankPayinModal(): void {
    const page = pageOfPress(this.router);
    clearTimeout(this.bankPayinTimer);
    this.bankPayinTimer = setTimeout(() => {
      if (this.bankPayinOpening && isOnPage(this.router, this.bankPayinOpening.page)) return;
      const opening = { page };
      this.bankPayinOpening = opening;
      void this.openBankPayin(page).finally(() => {
        if (this.bankPayinOpening === opening) this.bankPayinOpening = undefined;
      });
    }, bankPayinDelayMs);
  }

  /** Closes the dialog on top, if there is one, without waiting for it to go. */
  async closeCurrentModal(): Promise<void> {
    const dialog = await this.dialogService.getTopDialog();
    void dialog?.dismiss();
  }

  setLoadingModal(loading: boolean): void {
    this.loadingModal.publish(loading);
  }

  getLoadingModalAsObs(): Observable<boolean> {
    return this.loadingModal.changes;
  }

  private async openMessage(
    component: DialogOptions['component'],
    ownClass: string,
    [title, message, backToHome, buttonTitle, showCheckMark]: MessageArguments,
  ): Promise<void> {
    await this.dialogService.openDialog({
      component,
      componentProps: {
        title,
        message,
        backToHome: backToHome ?? false,
        buttonTitle: buttonTitle ?? '',
        showCheckMark: showCheckMark ?? false,
      },
      cssClass: `custom-modal custom-modal_full-height message-modal${ownClass}`,
      isUnasked: true,
      // Messages of a refusal have no title, but screen readers need a name for the dialog.
      htmlAttributes: { 'aria-label': title || serverText(message) },
    });
  }

  private async openBankPayin(page: string | undefined): Promise<void> {
    const hasMethod = isSwitchedOn('OVIX_ENABLE_ALLSECURE');
    if (this.viewTypeService.isViewTypeMobile() && !hasMethod) {
      // On a phone the dialog offers only this method.
      await this.injector.get(NavController).navigateForward(AppNavigationRoutes.BANK_PAYIN);
    } else if (await runInInjectionContext(this.injector, mayPayIn))
      await this.replaceByBankPayin(page);
  }

  private async replaceByBankPayin(page: string | undefined): Promise<void> {
    if (!isOnPage(this.router, page)) return;
    await this.closeCurrentModal();
    await this.openCustomModal({
      component: this.injector.get(BankPayinPageToken)(),
      componentProps: { isModal: true },
      cssClass: 'bank-payin-modal',
      page,
      setLoadingModal: true,
    });
  }
}
