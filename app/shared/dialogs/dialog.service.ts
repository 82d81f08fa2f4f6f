import { EnvironmentInjector, inject, runInInjectionContext, Service, Type } from '@angular/core';
import type { AlertController } from '@ionic/angular/alert-controller';
import type { LoadingController } from '@ionic/angular/loading-controller';
import type { ModalController } from '@ionic/angular/modal-controller';
import type { PopoverController } from '@ionic/angular/popover-controller';
import type { ToastController } from '@ionic/angular/toast-controller';
import type {
  AlertOptions,
  LoadingOptions,
  ModalOptions,
  PopoverOptions,
  ToastOptions,
} from '@ionic/core';
import { awaitedPart } from '../client-parts';
import { serverText } from '../markup/server-text';
import { closeOnWayBack } from './close-on-way-back';
import { currentOpener, returnFocusTo } from './focus-return';
import { releasePageAfter } from './release-page';

export interface DialogOptions extends Omit<ModalOptions, 'component' | 'componentProps'> {
  /** May still be loading: `import('./x.component').then((file) => file.XComponent)`. */
  component: Type<unknown> | Promise<Type<unknown>>;
  /** Inputs of the component by name. */
  componentProps?: Record<string, unknown>;
}

/**
 * Opens what lies on top of the page. The kit's controllers and elements come with the first use, so
 * that no screen pays for them before. Close what you opened by the reference you get; the content of
 * a dialog closes it through `inject(IonModalToken)`.
 */
@Service()
export class DialogService {
  private readonly injector = inject(EnvironmentInjector);

  async openDialog(options: DialogOptions): Promise<HTMLIonModalElement> {
    const dialog = await this.createDialog(options);
    await dialog.present();
    return dialog;
  }

  /** For openers that must hold the dialog before it is shown. */
  async createDialog(options: DialogOptions): Promise<HTMLIonModalElement> {
    const opener = currentOpener();
    const [controller, { dialogEnter, dialogLeave }, component] = await awaitedPart(
      Promise.all([this.getModalController(), import('./dialog-animation'), options.component]),
    );
    const dialog = await controller.create({
      enterAnimation: dialogEnter,
      leaveAnimation: dialogLeave,
      ...options,
      component,
    });
    returnFocusTo(opener, dialog);
    releasePageAfter(dialog);
    closeOnWayBack(dialog);
    return dialog;
  }

  /** Fetches ahead what dialogs and alerts need, so that they open at once and without a connection. */
  async prepare(): Promise<void> {
    await Promise.all([
      this.getModalController(),
      this.getAlertController(),
      this.getLoadingController(),
      import('./dialog-animation'),
    ]);
  }

  /** A few words beside what was tapped; a tap elsewhere closes them. */
  async openPopover({
    component,
    ...options
  }: Omit<PopoverOptions, 'component'> & Pick<DialogOptions, 'component'>): Promise<void> {
    const controller = await this.getPopoverController();
    const popover = await controller.create({
      showBackdrop: false,
      ...options,
      component: await component,
    });
    await popover.present();
  }

  /** Title and message may come from the server. */
  async openAlert(options: AlertOptions & { message?: string }): Promise<HTMLIonAlertElement> {
    const controller = await this.getAlertController();
    const alert = await controller.create({
      ...options,
      header: serverText(options.header),
      message: serverText(options.message),
    });
    releasePageAfter(alert);
    closeOnWayBack(alert);
    await alert.present();
    return alert;
  }

  /** The message may come from the server. */
  async openToast(options: ToastOptions & { message?: string }): Promise<HTMLIonToastElement> {
    const controller = await this.getToastController();
    const toast = await controller.create({ ...options, message: serverText(options.message) });
    await toast.present();
    return toast;
  }

  /** Covers the page while it must not change. */
  async openLoading(options: LoadingOptions): Promise<HTMLIonLoadingElement> {
    const controller = await this.getLoadingController();
    const loading = await controller.create({ spinner: 'crescent', ...options });
    releasePageAfter(loading);
    await loading.present();
    return loading;
  }

  /**
   * The dialog on top, whoever opened it: only for flows that replace whatever is open. A card that
   * leaves the page in use is not in their way.
   */
  async getTopDialog(): Promise<HTMLIonModalElement | undefined> {
    const dialogs = document.querySelectorAll<HTMLIonModalElement>(
      'ion-modal:not(.overlay-hidden)',
    );
    return [...dialogs].findLast((dialog) => dialog.focusTrap !== false);
  }

  async getModalController(): Promise<ModalController> {
    const { ModalController } = await awaitedPart(import('@ionic/angular/modal-controller'));
    // The kit provides this one only together with all of its dialogs.
    return runInInjectionContext(this.injector, () => new ModalController());
  }

  private async getPopoverController(): Promise<PopoverController> {
    const { PopoverController } = await import('@ionic/angular/popover-controller');
    return runInInjectionContext(this.injector, () => new PopoverController());
  }

  async getAlertController(): Promise<AlertController> {
    const { AlertController } = await awaitedPart(import('@ionic/angular/alert-controller'));
    return this.injector.get(AlertController);
  }

  async getToastController(): Promise<ToastController> {
    const { ToastController } = await awaitedPart(import('@ionic/angular/toast-controller'));
    return this.injector.get(ToastController);
  }

  private async getLoadingController(): Promise<LoadingController> {
    const { LoadingController } = await import('@ionic/angular/loading-controller');
    return this.injector.get(LoadingController);
  }
}
