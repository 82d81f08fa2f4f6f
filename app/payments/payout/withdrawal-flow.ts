import { computed, DestroyRef, inject, signal, WritableSignal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { filter, finalize, Observable, skip, takeUntil } from 'rxjs';
import type {
  ActiveWithdrawalRequest,
  WithdrawalOrigin,
} from '../../platform/account/balance-records';
import { BalanceService } from '../../platform/account/balance.service';
import { UserService } from '../../platform/account/user.service';
import { isOn } from '../../platform/base/configuration/settings';
import type { WithdrawalRequest } from '../../platform/payments/withdrawal-records';
import { WithdrawalsService } from '../../platform/payments/withdrawals.service';
import { UserProfileService } from '../../shared/player/user-profile.service';
import { EndedWithdrawalService } from './ended-withdrawal.service';
import { WithdrawalResultsService } from './withdrawal-results.service';

/**
 * What all forms on the payout page have in common: they send a request, and while the player has an open
 * one, all of them show it in place of the form. Create it with the form.
 */
export class WithdrawalFlow {
  private readonly destroyRef = inject(DestroyRef);
  private readonly userService = inject(UserService);
  private readonly userProfileService = inject(UserProfileService);
  private readonly withdrawalsService = inject(WithdrawalsService);
  private readonly withdrawalResultsService = inject(WithdrawalResultsService);
  private readonly endedWithdrawalService = inject(EndedWithdrawalService);
  private readonly account = toSignal(inject(BalanceService).getInternetBalanceSubject());

  /** A request is on its way, and the player must wait. */
  readonly loading = signal(false);
  private readonly active = signal<ActiveWithdrawalRequest | null>(null);
  /** What is on its way to the player; 0 when nothing is. */
  readonly reserved = computed(() => Number(this.active()?.amount ?? 0));
  /** The way on which it comes, if the operator has told it. */
  readonly way = computed(() => this.active()?.origin);
  /**
   * Whether the reservation, or what has become of it, stands in place of the form. The operator may tell of it before he
   * has answered, and another press on "Withdraw" would cancel it.
   */
  readonly showsCard = computed(
    () => (this.reserved() > 0 || this.endedWithdrawalService.isShown()) && !this.loading(),
  );
  /** Code and delay of the open request, if the player has made it in this form. */
  readonly reply = computed(() => {
    const reply = this.withdrawalResultsService.replyTo(this.origin);
    return reply?.uuid === this.active()?.uuid ? reply : undefined;
  });

  readonly isCancelling = signal(false);

  constructor(private readonly origin: WithdrawalOrigin) {
    this.followActiveRequest();
    this.destroyRef.onDestroy(() => this.withdrawalResultsService.forget(origin));
  }

  submit(request: Omit<WithdrawalRequest, 'origin' | 'balance'>): void {
    const { origin } = this;
    const balance = this.account()?.balance;
    this.await(
      this.loading,
      this.withdrawalsService.withdrawalRequest({ ...request, origin, balance }),
      (outcome) => this.withdrawalResultsService.tellRequest(outcome),
    );
  }

  cancel(): void {
    this.await(this.isCancelling, this.withdrawalsService.cancelRequest(this.origin), (outcome) => {
      // The player knows how it has ended.
      if (outcome.result.ovixResponseStatus === 'OK') this.endedWithdrawalService.goOn();
      return this.withdrawalResultsService.tellCancel(outcome);
    });
  }

  private followActiveRequest(): void {
    const updates = this.userProfileService.getActiveWithdrawalRequestAsObservable();
    updates
      .pipe(
        filter((update) => update !== null),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(({ data }) => this.active.set(data));
    if (isOn('ENABLE_WITHDRAWAL_WITHOUT_BLOCKING_FUNDS')) {
      this.userProfileService.initActiveWithdrawalRequestUpdate();
      return;
    }
    this.userService
      .getUserAccountInfo()
      .pipe(
        filter((account) => account !== null),
        // An update that arrives first is newer than this answer.
        takeUntil(updates.pipe(skip(1))),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(({ reserved }) => {
        // The known request has its id, which belongs to the code.
        if (Number(reserved) !== this.reserved()) this.active.set({ amount: reserved });
      });
  }

  private await<T>(
    isRunning: WritableSignal<boolean>,
    outcome: Observable<T>,
    tell: (outcome: T) => Promise<void>,
  ): void {
    if (isRunning()) return;
    isRunning.set(true);
    this.withdrawalResultsService.lateResults
      .awaited(outcome)
      .pipe(
        finalize(() => isRunning.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((known) => {
        void (known ? tell(known) : this.withdrawalResultsService.tellRefusal());
      });
  }
}
