import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { NavigationEnd, NavigationStart, Router } from '@angular/router';
import { filter, Subject } from 'rxjs';
import { isOnPage, pageOfPress } from './belong-to-page';
import { DialogOptions, DialogService } from './dialog.service';
import { CoverEntryService, type CoverState, isCoverEntry } from '../links/cover-entry.service';
import { pageIsOpen } from '../routes/page-is-open';

/** An entry of the browser's history. */
interface Entry {
  path: string;
  state: unknown;
}

interface PathDialog {
  path: string;
  dialog: HTMLIonModalElement;
  /** The history entry of the screen behind the dialog, set once the address shows the dialog's path. */
  screen?: Entry;
}

/**
 * Dialogs with a path of their own. While such a dialog is open the address shows its path, so that a
 * reload or a copied link opens it again. Going back closes it, and the browser's history then keeps the screens only.
 */
@Service()
export class PathDialogService {
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly dialogService = inject(DialogService);
  private readonly coverEntryService = inject(CoverEntryService);
  private shown: PathDialog | undefined;
  private opening: { path: string; page?: string; presented: Promise<void> } | undefined;

  /** Emits the path of a dialog when the player comes back from a page that it has linked to. */
  readonly wayBack = new Subject<string>();

  constructor() {
    this.router.events
      .pipe(filter((event) => event instanceof NavigationStart))
      .subscribe(({ navigationTrigger }) => this.makeWay(navigationTrigger === 'popstate'));
    this.router.events
      .pipe(filter((event) => event instanceof NavigationEnd))
      .subscribe(() => this.comeBack());
  }

  /** The address of the screen, even while a dialog shows its own address. */
  getScreenPath(): string {
    return this.screenBehind(this.shown).path;
  }

  /**
   * Opens a dialog in place of the one on top, and completes when it is shown or has come too late. After a reload at the
   * dialog's path, the page finds `state` in the history entry.
   */
  open(path: string, options: DialogOptions, state: object = {}): Promise<void> {
    const page = pageOfPress(this.router);
    // A double tap asks for the same dialog twice. What was asked for on another page does not come any more.
    if (this.opening?.path === path && isOnPage(this.router, this.opening.page))
      return this.opening.presented;
    const before = this.opening?.presented.catch(() => undefined);
    const presented = Promise.resolve(before).then(() =>
      this.replaceTop(path, { page, ...options }, state),
    );
    const opening = { path, page, presented };
    this.opening = opening;
    return presented.finally(() => {
      if (this.opening === opening) this.opening = undefined;
    });
  }

  /** Call it when a link in the open dialog leads to a page. The way back then leads to the dialog again. */
  expectWayBack(): void {
    const { path, screen } = this.shown ?? {};
    if (screen) screen.state = { ...(screen.state as object | null), linkedFrom: path };
  }

  private comeBack(): void {
    const { linkedFrom: path, ...state } = (this.location.getState() ?? {}) as CoverState;
    if (!path) return;
    // Only once: whoever closes the dialog stays at its screen.
    this.replaceEntry({ path: this.location.path(true), state });
    this.wayBack.next(path);
  }

  private async replaceTop(path: string, options: DialogOptions, state: object): Promise<void> {
    const dialog = await this.dialogService.createDialog(options);
    if (!this.dialogService.isInTime(dialog)) return;
    void (await this.dialogService.getTopDialog())?.dismiss();
    // The new dialog may lead to another page, and the way back from there must not end at the old dialog.
    if (this.shown) this.showScreenPath(this.shown);
    const entry: PathDialog = { path, dialog };
    this.shown = entry;
    void dialog.onWillDismiss().then(() => this.forget(entry));
    const presented = dialog.present();
    // The player can go back before the dialog has taken its place, but its content may open another page first.
    const willPresent = new Promise((done) => {
      dialog.addEventListener('ionModalWillPresent', done, { once: true });
    });
    await Promise.race([willPresent, presented]);
    await Promise.all([presented, this.showDialogPath(entry, state)]);
  }

  private async showDialogPath(entry: PathDialog, state: object): Promise<void> {
    // A page that is still loading would write its own path over that of the dialog.
    await pageIsOpen(this.router);
    if (this.shown !== entry) return;
    const { path } = entry;
    entry.screen = this.screenBehind(undefined);
    const shownState = { ...(entry.screen.state as object | null), ...state };
    // A page can have the dialog's path itself, and then stands behind it.
    const isOwnPage = this.location.isCurrentPathEqualTo(`/${path}`);
    if (isOwnPage) this.replaceEntry({ path: `/${path}`, state: shownState });
    else await this.coverEntryService.open(`/${path}`, shownState);
  }

  /**
   * When another dialog has replaced this one, the address already belongs to the new dialog and stays.
   */
  private forget(entry: PathDialog): void {
    if (this.shown !== entry) return;
    this.showScreenPath(entry);
    this.shown = undefined;
    void this.coverEntryService.close();
  }

  /**
   * Before another page opens, the address must show the screen again. Otherwise the back button
   * would lead to the dialog.
   */
  private makeWay(throughHistory: boolean): void {
    if (!this.shown) return;
    if (throughHistory) {
      // After a step through the history the address already shows the other page.
      void this.shown.dialog.dismiss();
      this.shown = undefined;
    } else this.showScreenPath(this.shown);
  }

  private showScreenPath({ path, screen }: PathDialog): void {
    if (screen && this.location.isCurrentPathEqualTo(`/${path}`)) this.replaceEntry(screen);
  }

  private screenBehind(dialog: PathDialog | undefined): Entry {
    const isCovered = dialog && this.location.isCurrentPathEqualTo(`/${dialog.path}`);
    return (
      (isCovered && dialog.screen) || {
        path: this.location.path(true),
        state: this.location.getState(),
      }
    );
  }

  private replaceEntry({ path, state }: Entry): void {
    const isCover = isCoverEntry(this.location);
    this.location.replaceState(path, '', { ...(state as object | null), isCover });
  }
}
