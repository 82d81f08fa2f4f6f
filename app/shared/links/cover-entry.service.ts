import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { ResolveEnd, Router } from '@angular/router';
import { filter } from 'rxjs';

/** In an entry of the browser's history. */
export interface CoverState {
  /** The entry belongs to what covers the page of the entry before. */
  isCover?: boolean;
  /** Path of the dialog whose link has led to the next page. The way back leads to the dialog again. */
  linkedFrom?: string;
}

const stateOf = (location: Location) => (location.getState() ?? {}) as CoverState;

export const isCoverEntry = (location: Location): boolean => stateOf(location).isCover === true;

/** Set while the client itself takes back the entry of a cover. */
let ownStep: ((step: Event) => void) | undefined;

// Listeners are called in the order in which they were added, and this one must come before that of the router. So it
// is added before the client starts.
window.addEventListener('popstate', (step) => ownStep?.(step));

/**
 * What covers the whole screen of a phone, such as login and chat, is a page for its player. It has an entry of its
 * own in the browser's history, so that going back closes it and leaves the page below.
 */
@Service()
export class CoverEntryService {
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private closing: Promise<void> | undefined;

  constructor() {
    // A page that opens from the cover takes the place of its entry.
    this.router.events
      .pipe(
        filter((event) => event instanceof ResolveEnd),
        filter(() => this.router.currentNavigation()?.trigger === 'imperative'),
        filter(() => isCoverEntry(this.location) && !stateOf(this.location).linkedFrom),
      )
      .subscribe(({ urlAfterRedirects }) => this.location.replaceState(urlAfterRedirects));
  }

  /** `path` is the address while the cover is open. It replaces a cover that is open already. */
  async open(path = this.location.path(true), state: object = {}): Promise<void> {
    await this.closing;
    const entry = { ...state, isCover: true };
    if (isCoverEntry(this.location)) this.location.replaceState(path, '', entry);
    else this.location.go(path, '', entry);
  }

  /** Call it when the cover has closed otherwise than by going back. Completes when the entry is gone. */
  close(): Promise<void> {
    // The page that opens now takes the entry.
    if (!isCoverEntry(this.location) || this.router.currentNavigation()) return Promise.resolve();
    this.closing ??= new Promise((done) => {
      ownStep = (step) => {
        ownStep = undefined;
        this.closing = undefined;
        // Who listens for the player's steps back would close what has opened in place of the cover.
        if (this.location.isCurrentPathEqualTo(this.router.url)) step.stopImmediatePropagation();
        // After a reload, another page stands below. The router begins to open it in a task of its own.
        setTimeout(done);
      };
      this.location.back();
    });
    return this.closing;
  }
}
