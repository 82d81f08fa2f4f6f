import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import {
  defer,
  distinctUntilChanged,
  EMPTY,
  filter,
  firstValueFrom,
  map,
  merge,
  Observable,
  Subscription,
} from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { GlobalConfig, StartPage } from '../base/configuration/global-config';
import { WebsocketService } from '../base/feed/websocket.service';
import { retryUntilAnswered } from '../base/requests/retry-pause';
import { AuthStateService } from '../base/session/auth-state.service';
import { CurrentPlayerService } from '../base/session/current-player.service';
import { StateValue } from '../base/state/state-value';
import { PlatformStorage } from '../base/storage/platform-storage';
import type { PlayerReply, UserInfo } from './player-records';

const homePageKey = 'home-page';

/** The logged-in player's record. */
@Service()
export class UserInfoService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/account`;
  private readonly authStateService = inject(AuthStateService);
  private readonly storage = inject(PlatformStorage);
  private readonly record = new StateValue<UserInfo | null>(null);
  private reading = Subscription.EMPTY;

  constructor() {
    const { uuid } = inject(CurrentPlayerService);
    this.record.changes
      .pipe(
        map((record) => record?.uuid),
        distinctUntilChanged(),
      )
      .subscribe((player) => uuid.publish(player));
    inject(WebsocketService)
      .whenOutdated('player')
      .subscribe(() => this.pollAndSaveIUserInfo());
    // The first navigation may need the player's start page before the server has answered, so
    // the stored one is used.
    if (this.authStateService.isAuthenticated()) {
      this.setHomePage(this.storage.read(homePageKey) as StartPage | null);
      this.pollAndSaveIUserInfo();
    }
  }

  /** Waits for the first answer. So null always means that nobody is logged in. */
  getIUserInfo(): Promise<UserInfo | null> {
    if (!this.record.get() && this.reading.closed) this.pollAndSaveIUserInfo();
    return firstValueFrom(
      merge(this.record.changes, this.authStateService.ended).pipe(
        map(() => (this.authStateService.isAuthenticated() ? this.record.get() : null)),
        filter((record) => record !== null || !this.authStateService.isAuthenticated()),
      ),
    );
  }

  getUserInfoSubs(): Observable<UserInfo | null> {
    return this.record.changes;
  }

  /** Reads the record again. The old one stays until the answer arrives, however long that takes. */
  pollAndSaveIUserInfo(): void {
    this.reading.unsubscribe();
    this.reading = defer(() => (this.authStateService.isAuthenticated() ? this.read() : EMPTY))
      .pipe(retryUntilAnswered())
      .subscribe({
        next: (reply) => this.accept(reply),
        error: (error: unknown) => console.error('No record of the player', error),
      });
  }

  /**
   * Publishes the record again. A record that is already known wins, because
   * callers may pass an old copy.
   */
  saveIUserInfo(userInfo: UserInfo): void {
    if (this.authStateService.isAuthenticated()) this.record.publish(this.record.get() ?? userInfo);
  }

  /** Publishes what the operator answered. */
  accept({ userInfo, homePage }: PlayerReply): void {
    this.reading.unsubscribe();
    this.setHomePage(homePage);
    this.storage.write(homePageKey, homePage);
    // Some operators leave the status out once the registration is finished.
    const registrationStatus = userInfo.registrationStatus ?? null;
    this.record.publish({ ...userInfo, registrationStatus });
  }

  /** Called when the player has logged out. */
  forget(): void {
    this.reading.unsubscribe();
    this.setHomePage(null);
    this.record.publish(null);
  }

  private read(): Observable<PlayerReply> {
    return this.http.get<PlayerReply>(`${this.address}/player`);
  }

  private setHomePage(page: StartPage | null): void {
    GlobalConfig.homePageConfig = page ?? undefined;
  }
}
