import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { filter } from 'rxjs';
import { PreviousRouteService } from '../../platform/start-up/previous-route.service';
import { DialogOptions, DialogService } from '../../shared/dialogs/dialog.service';

interface PathDialog {
  path: string;
  dialog: HTMLIonModalElement;
}

/**
 * Dialogs with a path of their own. The address shows it while the dialog is open, so that a reload or
 * a copied link leads back to it; the history knows the screens only.
 */
@Service()
export class PathDialogService {
  private readonly location = inject(Location);
  private readonly previousRouteService = inject(PreviousRouteService);
  private readonly dialogService = inject(DialogService);
  private shown: PathDialog | undefined;
  private opening: { path: string; presented: Promise<void> } | undefined;

  constructor() {
    inject(Router)
      .events.pipe(filter((event) => event instanceof NavigationStart))
      .subscribe(({ navigationTrigger }) => this.makeWay(navigationTrigger === 'popstate'));
  }

  /** Takes the place of the dialog on top. Completes when the new one is shown. */
  open(path: string, options: DialogOptions): Promise<void> {
    // A double tap asks for the same dialog twice.
    if (this.opening?.path === path) return this.opening.presented;
    const before = this.opening?.presented.catch(() => undefined);
    const presented = Promise.resolve(before).then(() => this.replaceTop(path, options));
    const opening = { path, presented };
    this.opening = opening;
    return presented.finally(() => {
      if (this.opening === opening) this.opening = undefined;
    });
  }

  private async replaceTop(path: string, options: DialogOptions): Promise<void> {
    const dialog = await this.dialogService.createDialog(options);
    void (await this.dialogService.getTopDialog())?.dismiss();
    const entry = { path, dialog };
    this.shown = entry;
    void dialog.onWillDismiss().then(() => this.forget(entry));
    await dialog.present();
    if (this.shown === entry) this.replaceAddress(`/${path}`);
  }

  /** A dialog that another one has replaced closes late: the address is no longer its own. */
  private forget(entry: PathDialog): void {
    if (this.shown !== entry) return;
    this.showScreenPath(entry);
    this.shown = undefined;
  }

  /** A new page must find the path of the old one, or the way back would lead into the dialog. */
  private makeWay(throughHistory: boolean): void {
    if (!this.shown) return;
    if (throughHistory) {
      // The address is the other page's already.
      void this.shown.dialog.dismiss();
      this.shown = undefined;
    } else this.showScreenPath(this.shown);
  }

  private showScreenPath({ path }: PathDialog): void {
    if (!this.location.isCurrentPathEqualTo(`/${path}`)) return;
    this.replaceAddress(this.previousRouteService.getCurrentUrl());
  }

  private replaceAddress(path: string): void {
    this.location.replaceState(path, '', this.location.getState());
  }
}
