import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { filter, Observable, Subject, take, takeUntil, timeout } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { WebsocketService } from '../base/feed/websocket.service';
import { retryUntilAnswered } from '../base/requests/retry-pause';
import { AuthStateService, loginAnswerMs } from '../base/session/auth-state.service';
import type { SessionTokens } from '../base/session/session-tokens';
import { PlatformStorage } from '../base/storage/platform-storage';
import type { Credentials, LoginRequest, LogoutRequest } from './account-requests';
import type { PushTopicEvent } from './notification-records';
import type { LoginRefusal, LoginReply, PlayerReply, UserInfo } from './player-records';
import { UserInfoService } from './user-info.service';

export interface AuthError extends LoginRefusal {
  message: string;
}

const pushTopicKey = 'push-topic';

/**
 * Login and logout. When an event tells that one of them has finished, tokens, player's record and start
 * page already have their new state.
 */
@Service()
export class LoginService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/account`;
  private readonly authStateService = inject(AuthStateService);
  private readonly userInfoService = inject(UserInfoService);
  private readonly translateService = inject(TranslateService);
  private readonly storage = inject(PlatformStorage);

  private readonly authError = new Subject<AuthError>();
  private readonly authProcessFinished = new Subject<{ redirectUrl?: string } | null>();
  private readonly loginClosed = new Subject<void>();
  private readonly logoutProcessFinished = new Subject<void>();
  private readonly fcm = new Subject<PushTopicEvent>();
  private readonly ticketNotification = new Subject<string>();

  constructor() {
    // Whatever begins or ends a session, this device gets the push messages of its own player only.
    this.userInfoService
      .getUserInfoSubs()
      .pipe(filter((player) => player !== null))
      .subscribe((player) => this.joinPushTopic(player));
    this.authStateService.ended.subscribe(() => this.leavePushTopic());
    const websocketService = inject(WebsocketService);
    websocketService.messages('push-topic').subscribe(this.fcm);
    websocketService
      .messages('ticket')
      .subscribe(({ ticketUuid }) => this.ticketNotification.next(ticketUuid));
  }

  authErrorObservable(): Observable<AuthError> {
    return this.authError.asObservable();
  }

  authProcessFinishedObservable(): Observable<{ redirectUrl?: string } | null> {
    return this.authProcessFinished.asObservable();
  }

  /** For what goes on after a login. It emits once, or nothing when the player closes the login. */
  nextLogin(): Observable<unknown> {
    return this.authProcessFinished.pipe(take(1), takeUntil(this.loginClosed));
  }

  /** Call it whenever the login closes. Nothing of what has waited for it may go on with a later one. */
  closeLogin(): void {
    this.loginClosed.next();
  }

  logoutProcessFinishedObservable(): Observable<void> {
    return this.logoutProcessFinished.asObservable();
  }

  getFcmObservable(): Observable<PushTopicEvent> {
    return this.fcm.asObservable();
  }

  /** Uuid of a played ticket to show. */
  ticketNotificationModalObservable(): Observable<string> {
    return this.ticketNotification.asObservable();
  }

  /** Resolves when the request has been sent. The result follows as one event: finished or error. */
  async authenticate(
    credentials: Credentials,
    ticketUuid?: string,
    userUuid?: string,
    pushToken?: string,
    isApplication = false,
    redirectUrl?: string,
  ): Promise<void> {
    const { username, password, rememberMe } = credentials;
    this.http
      .post<LoginReply>(`${this.address}/login`, {
        username,
        password,
        rememberMe,
        pushToken,
        isApplication,
      } satisfies LoginRequest)
      .pipe(timeout(loginAnswerMs))
      .subscribe({
        next: ({ data, message }) => {
          if (data && 'token' in data) {
            this.enter(data, rememberMe);
            this.authProcessFinished.next({ redirectUrl });
            if (ticketUuid && userUuid === data.userInfo.uuid) {
              this.ticketNotification.next(ticketUuid);
            }
          } else {
            this.authError.next({ errorStatus: '', title: '', ...data, message });
          }
        },
        error: () => this.authError.next(this.noAnswer()),
      });
  }

  logout(): void {
    if (!this.authStateService.isAuthenticated()) return;
    this.endOnServer(this.authStateService.getToken());
    this.authStateService.end();
    this.userInfoService.forget();
    // Emitted later, because the caller first closes its dialog and resets the balances.
    queueMicrotask(() => this.logoutProcessFinished.next());
  }

  /**
   * Logs in with a session that is already open, and ends that of the player who was logged in. As after any
   * login, `redirectUrl` is where the player goes on.
   */
  takeOver(session: SessionTokens & PlayerReply, redirectUrl: string): void {
    const former = this.authStateService.getToken();
    if (former) this.endOnServer(former);
    this.userInfoService.forget();
    this.enter(session, false);
    this.authProcessFinished.next({ redirectUrl });
  }

  private enter(
    { token, utkn, ...player }: SessionTokens & PlayerReply,
    remembered: boolean,
  ): void {
    this.authStateService.start({ token, utkn, remembered });
    this.userInfoService.accept(player);
  }

  private joinPushTopic(player: UserInfo): void {
    const topic = `player-${player.uuid}`;
    if (this.storage.read(pushTopicKey) === topic) return;
    // A session that ended with the browser has left its topic behind.
    this.leavePushTopic();
    this.storage.write(pushTopicKey, topic);
    this.fcm.next({ type: 'SUBSCRIBE', topic });
  }

  private leavePushTopic(): void {
    const topic = this.storage.read(pushTopicKey) as string | null;
    if (!topic) return;
    this.storage.write(pushTopicKey, null);
    this.fcm.next({ type: 'UNSUBSCRIBE', topic });
  }

  /**
   * Sends the token in the body, because another player may be logged in when the request is tried again.
   */
  private endOnServer(token: string): void {
    this.http
      .post(`${this.address}/logout`, { token } satisfies LogoutRequest)
      .pipe(retryUntilAnswered())
      // When the operator refuses, the session ends by itself some time later.
      .subscribe({ error: () => undefined });
  }

  private noAnswer(): AuthError {
    return {
      errorStatus: '',
      title: this.translateService.instant('account.no_answer_title') as string,
      message: this.translateService.instant('account.no_answer') as string,
    };
  }
}
