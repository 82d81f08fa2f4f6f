import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import {
  catchError,
  distinctUntilChanged,
  map,
  Observable,
  of,
  skip,
  Subject,
  switchMap,
  take,
} from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { isSwitchedOn } from '../base/configuration/settings';
import { WebsocketService } from '../base/feed/websocket.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import type { BlinkingStatus } from './blinking-status';
import { UserInfoService } from './user-info.service';

/** The outside provider that checks who a player is. */
@Service()
export class BlinkingService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/account/blinking`;
  private readonly userInfoService = inject(UserInfoService);
  private readonly registrationStatus = new Subject<string>();

  constructor() {
    inject(WebsocketService)
      .messages('registration-status')
      .pipe(switchMap(() => this.readPlayer()))
      .subscribe(() => this.registrationStatus.next('ICUSER_REG_STATUS_CHANGE'));
  }

  isBlinkingEnabled(): boolean {
    return isSwitchedOn('BLINKING_ENABLE');
  }

  /** Asks how far the check is and where the player can go on. It does not start a check. */
  initRegistrationBlinking(): Observable<BlinkingStatus> {
    return this.ask('registration');
  }

  /** The same for a player who has finished his registration and proves his identity. */
  initVerificationBlinking(): Observable<BlinkingStatus> {
    return this.ask('verification');
  }

  /**
   * Emits when the changed record of the player has arrived. Whatever the text, the dialog
   * that waits for it closes.
   */
  getBlinkingRegistrationStatusSubject(): Observable<string> {
    return this.registrationStatus.asObservable();
  }

  /** "" when the player has no such id. */
  getBlinkingCustomerId(): Observable<string> {
    return this.userInfoService.getUserInfoSubs().pipe(
      map((player) => player?.blinkingCustomerId ?? ''),
      distinctUntilChanged(),
    );
  }

  private ask(purpose: 'registration' | 'verification'): Observable<BlinkingStatus> {
    return answeredInTime(this.http.post<BlinkingStatus>(`${this.address}/${purpose}`, null)).pipe(
      catchError(() => of({ ovixResponseStatus: 'ERROR' as const, message: '' })),
    );
  }

  private readPlayer(): Observable<unknown> {
    this.userInfoService.pollAndSaveIUserInfo();
    return this.userInfoService.getUserInfoSubs().pipe(skip(1), take(1));
  }
}
