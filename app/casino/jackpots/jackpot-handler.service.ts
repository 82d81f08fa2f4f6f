import { Service } from '@angular/core';
import { Observable, Subject } from 'rxjs';
import type { JackpotWinEvent } from '../../platform/casino/jackpot-records';

/** Tells the open game that another player has won. Nobody is told later about a win that he has missed. */
@Service()
export class JackpotHandlerService {
  private readonly news = new Subject<JackpotWinEvent>();
  readonly wins: Observable<JackpotWinEvent> = this.news.asObservable();

  handleWinningJackpot(event: JackpotWinEvent): void {
    this.news.next(event);
  }
}
