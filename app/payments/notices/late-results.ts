import { HttpErrorResponse } from '@angular/common/http';
import { catchError, EMPTY, EmptyError, Observable, of, throwIfEmpty } from 'rxjs';
import { answeredInTime } from '../../platform/base/answered-in-time';
import { isSessionOver, NothingSent } from '../../platform/money/movement';

/**
 * Lets a player go on while the result of his movement of money is late. A message asks him for patience, and
 * closes when the result is there.
 */
export class LateResults {
  /** Missing when no result is late. */
  private notice: Promise<HTMLIonAlertElement> | undefined;

  constructor(private readonly openNotice: () => Promise<HTMLIonAlertElement>) {}

  /**
   * The outcome that a form waits for, or null when the movement could not begin or the operator refuses to
   * say what has become of it. It completes without one when the player does not need to wait any longer: he
   * hears of the result later.
   */
  awaited<T>(outcome: Observable<T>): Observable<T | null> {
    return answeredInTime(outcome).pipe(
      throwIfEmpty(),
      catchError((error: unknown) => {
        // Without a session, the player already knows that he has to log in.
        if (error instanceof HttpErrorResponse) return isSessionOver(error) ? EMPTY : of(null);
        if (error instanceof NothingSent) return of(null);
        // Without an outcome the tap has sent nothing: an earlier result is late, or another tab shows it.
        if (!(error instanceof EmptyError) || this.notice) void this.askForPatience();
        return EMPTY;
      }),
    );
  }

  /** Completes when the player sees the message. */
  async askForPatience(): Promise<void> {
    this.closeNotice();
    this.notice = this.openNotice();
    await this.notice;
  }

  closeNotice(): void {
    void this.notice?.then((notice) => notice.dismiss());
    this.notice = undefined;
  }
}
