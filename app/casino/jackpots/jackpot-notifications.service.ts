import { inject, Service } from '@angular/core';
import { concat, from, Observable, Subject, take } from 'rxjs';
import type { JackpotWinEvent } from '../../platform/casino/jackpot-records';
import { JackpotService } from '../../platform/casino/jackpot.service';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { fullscreenChanges } from '../../shared/platform-checks/fullscreen-changes';
import { UtilsService } from '../../shared/platform-checks/utils.service';
import { JackpotHandlerService } from './jackpot-handler.service';

const shownMs = 8000;

/** Congratulates a player who has won the operator's jackpot, wherever he is in the client. */
@Service()
export class JackpotNotificationsService {
  private readonly jackpotService = inject(JackpotService);
  private readonly jackpotHandlerService = inject(JackpotHandlerService);
  private readonly dialogService = inject(DialogService);
  private readonly utilsService = inject(UtilsService);

  private readonly winEvents = new Subject<{ event: JackpotWinEvent }>();
  private dialog: Promise<HTMLIonModalElement> | undefined;
  private timer: ReturnType<typeof setTimeout> | undefined;

  /** Called once, with the wins that came before. */
  initializeJpNotifications(earlyWins: JackpotWinEvent[] = []): void {
    concat(from(earlyWins), this.jackpotService.getWinningJackpotSubject()).subscribe((event) => {
      if (!event.winningYou) this.jackpotHandlerService.handleWinningJackpot(event);
      else if (event.data) this.tellWinner(event);
    });
  }

  /** Wins while a game fills the screen, where no dialog can be seen. The game shows them itself. */
  getJackpotWinEventObservable(): Observable<{ event: JackpotWinEvent }> {
    return this.winEvents.asObservable();
  }

  /** Closes the congratulation, and no other dialog. */
  async tryClosingModal(): Promise<void> {
    clearTimeout(this.timer);
    const dialog = this.dialog;
    this.dialog = undefined;
    await (await dialog)?.dismiss();
  }

  private tellWinner(event: JackpotWinEvent): void {
    if (!this.utilsService.isFullScreen()) this.congratulate(event);
    else if (this.winEvents.observed) this.winEvents.next({ event });
    else {
      // Something else fills the screen, such as a video. Below it may be a game that fills the screen as well.
      fullscreenChanges.pipe(take(1)).subscribe(() => this.tellWinner(event));
    }
  }

  private congratulate(event: JackpotWinEvent): void {
    const component = import('./jackpot-win-modal.component').then(
      (file) => file.JackpotWinModalComponent,
    );
    // Kept at once: a third win may come while the first dialog is still closing for the second one.
    this.dialog = this.tryClosingModal().then(() =>
      this.dialogService.openDialog({
        component,
        componentProps: { jackpotEvent: event },
        id: 'jackpotCasinoModal',
        cssClass: 'casino-jackpot-popup-modal',
        isUnasked: true,
      }),
    );
    this.timer = setTimeout(() => void this.tryClosingModal(), shownMs);
  }
}
