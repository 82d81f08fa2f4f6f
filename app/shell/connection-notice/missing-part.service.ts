import { Service, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map, startWith, Subject, switchMap, timer } from 'rxjs';
import { isOutdated } from '../served-client';

const noticeMs = 6000;

/** What becomes of a tap, or of a part of the page, whose scripts did not arrive. */
@Service()
export class MissingPartService {
  private readonly missed = new Subject<void>();

  /** For a while after each such tap. */
  readonly isTold = toSignal(
    this.missed.pipe(
      switchMap(() =>
        timer(noticeMs).pipe(
          map(() => false),
          startWith(true),
        ),
      ),
    ),
    { initialValue: false },
  );

  /** Only a new start fills a gap in the page, and the player decides when. */
  readonly offersReload = signal(false);

  /** The operator keeps the scripts of his newest client only. */
  async tell(): Promise<void> {
    if (await isOutdated()) location.reload();
    else this.missed.next();
  }
}
