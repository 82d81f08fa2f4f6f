import { EnvironmentInjector, inject, runInInjectionContext, Service, Type } from '@angular/core';
import { Router } from '@angular/router';
import type { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import type { AlertController } from '@ionic/angular/alert-controller';
import type { LoadingController } from '@ionic/angular/loading-controller';
import type { ModalController } from '@ionic/angular/modal-controller';
import type { PopoverController } from '@ionic/angular/popover-controller';
import type { ToastController } from '@ionic/angular/toast-controller';
import type {
  ActionSheetOptions,
  AlertOptions,
  LoadingOptions,
  ModalOptions,
  PopoverOptions,
  ToastOptions,
} from '@ionic/core';
import { CurrentPlayerService } from '../../platform/base/session/current-player.service';
import { awaitedPart } from '../client-parts';
import { currentOpener, returnFocusTo } from '../focus/focus-guide';
import type { CoverState } from '../links/cover-entry.service';
import { serverText } from '../markup/server-text';
import { letRead } from '../taps/let-read';
import { answerPress, isPressing } from '../taps/press-answers';
import { belongToPage, isOnPage, pageOfPress } from './belong-to-page';
import { leaveFocusInPage, reachByTab } from './card-focus';
import type { Overlay } from './close-on-back-key';
import { closeForNextPlayer } from './close-for-next-player';
import type { DialogHistoryService } from './dialog-history.service';
import { releasePageAfter } from './release-page';
import { shownCovers } from './shown-covers';

interface PageOptions {
  /**
   * Address of the page to which the dialog belongs. It closes with this page, and does not open when the player
   * has left it meanwhile. Needed when the operator is asked before, or when a tap beside the dialog does not close it.
   */
  page?: string;
}

export interface DialogOptions
  extends Omit<ModalOptions, 'component' | 'componentProps'>, PageOptions {
  /** The component, or a promise of it: `import('./x.component').then((file) => file.XComponent)`. */
  component: Type<unknown> | Promise<Type<unknown>>;
  /** Inputs of the component by name. */
  componentProps?: Record<string, unknown>;
  /**
   * The dialog comes by itself, or as a message after a request. For half a second it takes no press, which may be meant
   * for the page.
   */
  isUnasked?: boolean;
}

/**
 * Opens everything that lies on top of the page. The kit's code for it is loaded on first use, so that no
 * screen pays for it before. To close a dialog, use the reference you get here; the component inside the
 * dialog gets it with `inject(IonModalToken)`.
 */
@Service()
export class DialogService {
  private readonly injector = inject(EnvironmentInjector);
  private readonly router = inject(Router);
  private readonly currentPlayerService = inject(CurrentPlayerService);
  /** The pages of what is being opened: where the player has pressed for it, or as the caller says. */
  private readonly pages = new WeakMap<Element, string | undefined>();

  constructor() {
    // After a reload, the dialog is gone to which this place in the history belongs.
    if ((history.state as CoverState | null)?.dialogs) void this.getHistory();
  }

  /** Completes when the dialog is shown, or has come too late for its page. For the caller, it is then closed. */
  openDialog(options: DialogOptions): Promise<HTMLIonModalElement> {
    return this.answer(async () => {
      const dialog = await this.createDialog(options);
      await this.present(dialog, options.page);
      return dialog;
    }, options.page);
  }

  /** Creates a dialog without showing it, for callers that need the reference first. */
  async createDialog({ page, isUnasked, ...options }: DialogOptions): Promise<HTMLIonModalElement> {
    const dialog = await this.create(async () => {
      const [controller, { dialogEnter, dialogLeave }, component] = await awaitedPart(
        Promise.all([
          this.getModalController(),
          import('./dialog-animation'),
          options.component,
          this.getHistory(),
        ]),
      );
      // A player who loses the connection while the dialog is open can then still be told.
      this.prepare().catch(() => undefined);
      return controller.create({
        enterAnimation: dialogEnter,
        leaveAnimation: dialogLeave,
        ...options,
        component,
      });
    }, page);
    if (isUnasked) letRead(dialog);
    if (options.focusTrap === false) {
      leaveFocusInPage(dialog);
      reachByTab(dialog);
    }
    (await this.getHistory()).watch(dialog, page);
    return dialog;
  }

  /**
   * Whoever shows a created dialog himself asks this before. On a slow line, the player can be on another page by then,
   * where he has not asked for it. The dialog is then closed without having been shown.
   */
  isInTime(overlay: Overlay): boolean {
    if (isOnPage(this.router, this.pages.get(overlay))) return true;
    overlay.remove();
    const kind = overlay.localName.replace(/-./g, ([, letter]) => letter.toUpperCase());
    const closed = new CustomEvent(`${kind}DidDismiss`, { detail: { role: 'backdrop' } });
    // The caller begins to wait for it a moment later.
    setTimeout(() => overlay.dispatchEvent(closed));
    return false;
  }

  /** Loads ahead what dialogs and alerts need, so that they open at once, even without a connection. */
  async prepare(): Promise<void> {
    await Promise.all([
      this.getModalController(),
      this.getAlertController(),
      this.getLoadingController(),
      this.getHistory(),
      import('./dialog-animation'),
      import('./default-modal/default-modal.component'),
    ]);
  }

  /** Shows a small component beside the tapped element. A tap elsewhere closes it. */
  async openPopover({
    component,
    ...options
  }: Omit<PopoverOptions, 'component'> & Pick<DialogOptions, 'component'>): Promise<void> {
    const popover = await this.create(async () => {
      const controller = await this.getPopoverController();
      return controller.create({
        showBackdrop: false,
        ...options,
        // Without a role, screen readers pass over the name of a popover.
        htmlAttributes: { role: 'dialog', ...options.htmlAttributes },
        component: await component,
      });
    });
    (await this.getHistory()).watch(popover);
    await this.present(popover);
  }

  /** Title and message may come from the server, so they are shown as plain text. */
  async openAlert({
    page,
    ...options
  }: AlertOptions & PageOptions & { message?: string }): Promise<HTMLIonAlertElement> {
    // A press that is meant for the page must not answer what has come by itself, or late.
    const comesByItself = !isPressing();
    const message = serverText(options.message);
    const hasTitle = Boolean(options.header || options.subHeader);
    const alert = await this.create(async () => {
      const controller = await this.getAlertController();
      return controller.create({
        ...options,
        header: serverText(options.header),
        message,
        // Screen readers need a name for the alert. The kit also describes it by the message, which would be read twice.
        htmlAttributes: hasTitle ? undefined : { 'aria-label': message, 'aria-describedby': null },
      });
    }, page);
    (await this.getHistory()).watch(alert);
    closeForNextPlayer(alert, this.currentPlayerService);
    if (comesByItself) letRead(alert);
    await this.present(alert, page);
    return alert;
  }

  /** Shows a list from which the player chooses one entry. */
  async openActionSheet(options: ActionSheetOptions): Promise<HTMLIonActionSheetElement> {
    const sheet = await this.create(async () =>
      (await this.getActionSheetController()).create(options),
    );
    (await this.getHistory()).watch(sheet);
    await this.present(sheet);
    return sheet;
  }

  /** The message may come from the server, so it is shown as plain text. */
  async openToast(options: ToastOptions & { message?: string }): Promise<HTMLIonToastElement> {
    const controller = await this.getToastController();
    const toast = await controller.create({ ...options, message: serverText(options.message) });
    closeForNextPlayer(toast, this.currentPlayerService);
    await toast.present();
    return toast;
  }

  /** Covers the page with a "please wait" while the page must not change. */
  async openLoading(options: LoadingOptions): Promise<HTMLIonLoadingElement> {
    const loading = await this.create(async () =>
      (await this.getLoadingController()).create({ spinner: 'crescent', ...options }),
    );
    await loading.present();
    return loading;
  }

  /**
   * The dialog on top, whoever opened it. Only for callers that replace any open dialog. Cards that leave
   * the page usable, such as the cookie card, do not count.
   */
  async getTopDialog(): Promise<HTMLIonModalElement | undefined> {
    return shownCovers().findLast((cover) => cover.matches('ion-modal'));
  }

  async getModalController(): Promise<ModalController> {
    const { ModalController } = await awaitedPart(import('@ionic/angular/modal-controller'));
    // The kit's own provider for this controller would bring the code of all its dialogs along.
    return runInInjectionContext(this.injector, () => new ModalController());
  }

  /** What all have in common that lies over the page. */
  private async create<T extends Overlay | HTMLIonLoadingElement>(
    load: () => Promise<T>,
    page = pageOfPress(this.router),
  ): Promise<T> {
    const opener = currentOpener();
    const overlay = await this.answer(load, page);
    this.pages.set(overlay, page);
    returnFocusTo(opener, overlay);
    releasePageAfter(overlay);
    return overlay;
  }

  private answer<T>(give: () => Promise<T>, page = pageOfPress(this.router)): Promise<T> {
    return answerPress(give, () => isOnPage(this.router, page));
  }

  private async present(overlay: Overlay, page?: string): Promise<void> {
    if (!this.isInTime(overlay)) return;
    if (page) belongToPage(overlay, page, this.router);
    await overlay.present();
  }

  private async getHistory(): Promise<DialogHistoryService> {
    const { DialogHistoryService } = await awaitedPart(import('./dialog-history.service'));
    return this.injector.get(DialogHistoryService);
  }

  private async getPopoverController(): Promise<PopoverController> {
    const { PopoverController } = await import('@ionic/angular/popover-controller');
    return runInInjectionContext(this.injector, () => new PopoverController());
  }

  private async getActionSheetController(): Promise<ActionSheetController> {
    const { ActionSheetController } = await awaitedPart(
      import('@ionic/angular/action-sheet-controller'),
    );
    return this.injector.get(ActionSheetController);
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
