import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, merge } from 'rxjs';

const enterNotices = ['ionViewWillEnter', 'ionViewDidEnter'];
const leaveNotices = ['ionViewWillLeave', 'ionViewDidLeave'];

const tell = (page: Element, notice: string) => page.dispatchEvent(new CustomEvent(notice));

/**
 * A page may follow the live feed or play a video while it is open, so whoever was entered is also left. The kit
 * tells a page of it only when another one takes its place in the same outlet. Here, the page also hears that
 * another layout covers its own one or makes room again, and that it goes together with its layout.
 */
export class PageNotices {
  /** Each entered page, with what it has to hear until it is left. */
  private readonly open = new Map<Element, string[]>();
  private isCovered = false;
  /** The page that was left only because its layout is covered. */
  private covered: Element | undefined;

  constructor(
    outlet: Element,
    private readonly getActivePage: () => Element | undefined,
  ) {
    const notices = [...enterNotices, ...leaveNotices];
    merge(...notices.map((name) => fromEvent(document, name, { capture: true })))
      .pipe(takeUntilDestroyed())
      .subscribe((event) => {
        const page = event.target as Element;
        if (page.parentElement === outlet) this.note(page, event);
        else if (page === outlet.parentElement?.closest('.ion-page')) this.followLayout(event.type);
      });
  }

  /** Call it before the outlet is removed with its pages. */
  leaveAll(): void {
    for (const [page, notices] of this.open) for (const notice of notices) tell(page, notice);
  }

  private note(page: Element, event: Event): void {
    const notice = event.type;
    if (notice === 'ionViewWillEnter') this.open.set(page, leaveNotices);
    // The player has gone on to another layout before this page was ready.
    else if (notice === 'ionViewDidEnter' && this.isCovered) leaveNotices.forEach(this.cover);
    else if (leaveNotices.includes(notice)) {
      const expected = this.open.get(page) ?? [];
      // The page was left when its layout was covered. Now the layout comes back with another page.
      if (!expected.includes(notice)) event.stopPropagation();
      const rest = expected.filter((name) => name !== notice);
      if (rest.length) this.open.set(page, rest);
      else this.open.delete(page);
    }
  }

  private followLayout(notice: string): void {
    this.isCovered = leaveNotices.includes(notice);
    if (this.isCovered) return this.cover(notice);
    // The kit itself tells a page that is opened together with its layout.
    if (this.covered && this.covered === this.getActivePage()) tell(this.covered, notice);
    if (notice === 'ionViewDidEnter') this.covered = undefined;
  }

  private readonly cover = (notice: string): void => {
    for (const [page, notices] of this.open) {
      if (!notices.includes(notice)) continue;
      if (notice === 'ionViewWillLeave') this.covered = page;
      tell(page, notice);
    }
  };
}
