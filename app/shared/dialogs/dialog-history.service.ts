import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { NavigationEnd, NavigationSkipped, Router } from '@angular/router';
import { filter } from 'rxjs';
import { CoverEntryService, type CoverState, dialogsOfEntry } from '../links/cover-entry.service';
import { historySteps } from '../links/history-steps';
import { nextTask } from '../next-task';
import { pageIsOpen } from '../routes/page-is-open';
import { close, closeOnBackKey, type Overlay } from './close-on-back-key';
import { shownCovers } from './shown-covers';

interface Cover {
  dialog: HTMLIonModalElement;
  /** Address of the screen below. */
  path: string;
}

/**
 * Closes dialogs when the player goes back in the browser. One that is as wide as the screen is a page for him: it has
 * an entry of its own in the history, so it closes alone, with what lies over it. Smaller ones close together with the
 * page or the wide dialog below them, since they would stand over another one. A dialog that a tap beside it does
 * not close stays open.
 */
@Service()
export class DialogHistoryService {
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly coverEntryService = inject(CoverEntryService);
  /** The open dialogs that have an entry, the one on top last. The entry tells how many they were. */
  private readonly covers: Cover[] = [];

  constructor() {
    historySteps.subscribe((step) => this.follow(step));
    // After a reload or a step forward, the entry of a dialog is there without it. The router skips steps within a page.
    this.router.events
      .pipe(filter((event) => event instanceof NavigationEnd || event instanceof NavigationSkipped))
      .subscribe(() => void this.leaveEmptyEntries());
    void this.leaveEmptyEntries();
  }

  /** Call it before the dialog is shown. One that belongs to a `page` may close with it, whatever a tap beside it does. */
  watch(overlay: Overlay, page?: string): void {
    closeOnBackKey(overlay);
    if (!overlay.backdropDismiss && !page) return;
    // The kit makes the dialog visible right after it has told this. Only an `ion-modal` does.
    const enter = () => queueMicrotask(() => void this.enter(overlay as HTMLIonModalElement));
    overlay.addEventListener('ionModalWillPresent', enter, { once: true });
  }

  private async enter(dialog: HTMLIonModalElement): Promise<void> {
    const sheet = dialog.shadowRoot?.querySelector<HTMLElement>('.modal-wrapper');
    if (!sheet || sheet.offsetWidth < innerWidth) return;
    const cover = { dialog, path: '' };
    this.covers.push(cover);
    void dialog.onWillDismiss().then(() => this.covers.splice(this.covers.indexOf(cover), 1));
    void dialog.onDidDismiss().then(() => this.leaveEmptyEntries());
    await pageIsOpen(this.router);
    const place = this.covers.indexOf(cover) + 1;
    if (!place) return;
    cover.path = this.location.path(true);
    await this.coverEntryService.open(cover.path, this.location.getState() ?? {}, place);
  }

  private follow(step: PopStateEvent): void {
    if (this.coverEntryService.isClosing()) return;
    const state = step.state as CoverState | null;
    const dialogs = state?.dialogs ?? 0;
    // When a frame in the dialog has moved on, Safari still tells the state of the entry that the player has left.
    if (dialogsOfEntry(this.location) !== dialogs) {
      this.location.replaceState(this.location.path(true), '', state);
    }
    const shown = shownCovers();
    const left = this.covers.at(dialogs);
    if (!left || this.location.path(true) !== left.path) return shown.forEach(close);
    // The page stays as it is.
    step.stopImmediatePropagation();
    void left.dialog.dismiss(undefined, 'backdrop');
    shown.slice(shown.indexOf(left.dialog) + 1).forEach(close);
  }

  /** Goes back to the entry of what the player sees. */
  private async leaveEmptyEntries(): Promise<void> {
    // What he has tapped in a dialog may open a page, which then takes the entry of the dialog.
    await nextTask();
    await pageIsOpen(this.router);
    const dialogs = dialogsOfEntry(this.location);
    if (dialogs <= this.covers.length) return;
    await this.coverEntryService.close();
    if (dialogsOfEntry(this.location) < dialogs) await this.leaveEmptyEntries();
  }
}
