import { HttpErrorResponse } from '@angular/common/http';
import { inject } from '@angular/core';
import { catchError, EMPTY, Observable, of } from 'rxjs';
import { answeredInTime } from '../../platform/base/requests/answered-in-time';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { CurrentPlayerService } from '../../platform/base/session/current-player.service';
import { isSessionOver } from '../../platform/money/movement';

/**
 * Lets a player go on while the result of his movement of money is late. A message asks him for patience, and
 * closes when the result is there. Create it in a field.
 */
export class LateResults {
  /** Missing when no result is late. */
  private notice: Promise<HTMLIonAlertElement> | undefined;

  private readonly player = inject(CurrentPlayerService).uuid;
  private readonly authStateService = inject(AuthStateService);

  /** `openNotice` gets the key of a text: `lateText`, or that nothing was sent. */
  constructor(
    private readonly lateText: string,
    private readonly openNotice: (text: string) => Promise<HTMLIonAlertElement>,
  ) {}

  /**
   * The outcome that a form waits for, or null when the operator refuses to say what has become of the
   * movement. It completes without one when the player does not need to wait any longer: he hears of the
   * result later, or now that nothing was sent. His form stays as it is then.
   */
  awaited<T>(outcome: Observable<T>): Observable<T | null> {
    return answeredInTime(outcome).pipe(
      catchError((error: unknown) => {
        // Without a session, the player already knows that he has to log in.
        if (error instanceof HttpErrorResponse) return isSessionOver(error) ? EMPTY : of(null);
        if (this.hasNotBegun()) void this.openNotice('payment.not_sent');
        else void this.askForPatience();
        return EMPTY;
      }),
    );
  }

  /** Completes when the player sees the message. */
  async askForPatience(): Promise<void> {
    this.closeNotice();
    this.notice = this.openNotice(this.lateText);
    await this.notice;
  }

  closeNotice(): void {
    void this.notice?.then((notice) => notice.dismiss());
    this.notice = undefined;
  }

  /** On a very bad line, a movement waits in vain for the player's record, and now ends with its form. */
  private hasNotBegun(): boolean {
    return this.authStateService.isAuthenticated() && !this.player.get();
  }
}
