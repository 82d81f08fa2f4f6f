import { computed, inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { defer, filter } from 'rxjs';
import { NotificationService } from '../../platform/account/notification.service';
import { WebsocketService } from '../../platform/base/feed/websocket.service';
import { answeredInTime } from '../../platform/base/requests/answered-in-time';
import { retryBriefly } from '../../platform/base/requests/retry-pause';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { Loaded } from '../../shared/loaded';
import { UserProfileService } from '../../shared/player/user-profile.service';

const lateMs = 10_000;

/**
 * What the operator writes about a withdrawal that ends while its page is open. Until the player goes on, it stands in
 * place of the forms. The payout page provides an instance of its own.
 */
@Service()
export class EndedWithdrawalService {
  private readonly notificationService = inject(NotificationService);

  /** Its id while it is open. */
  private open: string | undefined;
  private readonly ended = signal<string | undefined>(undefined);
  private endedAt = 0;
  readonly isOver = computed(() => this.ended() !== undefined);
  private readonly notifications = new Loaded(() =>
    answeredInTime(
      defer(() => this.notificationService.getAllNotifications()).pipe(retryBriefly()),
    ),
  );
  /** Undefined while it loads, and when the operator writes nothing. */
  readonly notification = computed(() => {
    const uuid = this.ended();
    return uuid && this.notifications.get()?.find(({ withdrawalUuid }) => withdrawalUuid === uuid);
  });
  /** Whether the player can read that it has ended, if only in the client's own words. */
  readonly isTold = computed(
    () => Boolean(this.notification()) || (this.isOver() && this.notifications.hasFailed()),
  );
  readonly isShown = computed(
    () => this.isTold() || (this.isOver() && this.notifications.isLoading()),
  );

  constructor() {
    inject(UserProfileService)
      .getActiveWithdrawalRequestAsObservable()
      .pipe(
        filter((update) => update !== null),
        takeUntilDestroyed(),
      )
      .subscribe(({ data }) => this.follow(data?.uuid));
    // Another player may take over the open page.
    inject(AuthStateService)
      .changes.pipe(takeUntilDestroyed())
      .subscribe(() => this.goOn());
    inject(WebsocketService)
      .whenOutdated('notification')
      .pipe(
        // The operator may write a little later. After that, the player uses the form again.
        filter(() => this.isOver() && !this.notification() && Date.now() - this.endedAt < lateMs),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.notifications.renew());
  }

  goOn(): void {
    this.open = undefined;
    this.ended.set(undefined);
  }

  private follow(uuid: string | undefined): void {
    const before = this.open;
    this.open = uuid;
    if (uuid) this.ended.set(undefined);
    if (uuid || !before) return;
    this.ended.set(before);
    this.endedAt = Date.now();
    this.notifications.load();
  }
}
