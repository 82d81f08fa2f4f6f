import { Observable, Subject } from 'rxjs';

const drawn = new Subject<void>();

/** Emits when the first page is drawn. It may emit more than once. */
export const whenFirstPageDrawn = (): Observable<void> => drawn.asObservable();

/** Takes the loading picture away, which lies over the client until its first page is drawn. */
export function uncoverFirstPage(): void {
  document.querySelector('.splash-loading-wrap')?.remove();
  drawn.next();
}
