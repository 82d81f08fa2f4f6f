import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { NavigationEnd, ResolveEnd, Router, RoutesRecognized } from '@angular/router';
import { filter, first, switchMap } from 'rxjs';
import { stepBack } from './step-back';

/** In an entry of the browser's history. */
export interface CoverState {
  /** The entry belongs to what covers the page of the entry before. */
  isCover?: boolean;
  /** How many dialogs that cover the screen lie over the page: the entry belongs to the last of them. */
  dialogs?: number;
  /** Path of the dialog whose link has led to the next page. The way back leads to the dialog again. */
  linkedFrom?: string;
}

const stateOf = (location: Location) => (location.getState() ?? {}) as CoverState;

export const isCoverEntry = (location: Location): boolean => stateOf(location).isCover === true;

export const dialogsOfEntry = (location: Location): number => stateOf(location).dialogs ?? 0;

/**
 * What covers the whole screen of a phone, such as login, chat and large dialogs, is a page for its player. It has an
 * entry of its own in the browser's history, so that going back closes it and leaves the page below.
 */
@Service()
export class CoverEntryService {
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private closing: Promise<void> | undefined;

  constructor() {
    const openings = this.router.events.pipe(
      filter(() => this.router.currentNavigation()?.trigger === 'imperative'),
      filter(() => isCoverEntry(this.location) && !stateOf(this.location).linkedFrom),
    );
    // A page that opens from the cover takes the place of its entry.
    openings
      .pipe(filter((event) => event instanceof ResolveEnd))
      .subscribe(({ urlAfterRedirects }) => this.location.replaceState(urlAfterRedirects));
    // The page below has an entry already, so that of the cover goes.
    openings
      .pipe(
        filter((event) => event instanceof RoutesRecognized),
        filter(({ urlAfterRedirects }) => urlAfterRedirects === this.router.url),
        switchMap(({ id }) =>
          this.router.events.pipe(
            first((event) => event instanceof NavigationEnd && event.id === id),
          ),
        ),
      )
      .subscribe(() => void this.takeBackEntry());
  }

  /**
   * `path` is the address while the cover is open. It replaces a cover that is open already, unless it is one more
   * of the `dialogs` over the page.
   */
  async open(path = this.location.path(true), state: object = {}, dialogs = 0): Promise<void> {
    await this.closing;
    const entry = { ...state, isCover: true, dialogs };
    const isOver = dialogs > dialogsOfEntry(this.location);
    if (isCoverEntry(this.location) && !isOver) this.location.replaceState(path, '', entry);
    else this.location.go(path, '', entry);
  }

  /** Call it when the cover has closed otherwise than by going back. Completes when the entry is gone. */
  async close(): Promise<void> {
    // The page that opens now takes the entry.
    if (!isCoverEntry(this.location) || this.router.currentNavigation()) return;
    await this.takeBackEntry();
  }

  /** The client itself is taking back the entry of a cover. */
  isClosing(): boolean {
    return this.closing !== undefined;
  }

  private takeBackEntry(): Promise<void> {
    this.closing ??= stepBack(this.location, this.router).finally(() => (this.closing = undefined));
    return this.closing;
  }
}
