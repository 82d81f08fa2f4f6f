import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { AuthStateService } from '../base/session/auth-state.service';
import { OperatorMessages, providePlatform } from '../testing';
import type { BalanceState } from './balance-records';
import { BalanceService } from './balance.service';
import { UserService } from './user.service';

const session = { token: 'T', utkn: 'U', remembered: true };

function logIn() {
  localStorage.clear();
  TestBed.configureTestingModule({ providers: providePlatform() });
  const authStateService = TestBed.inject(AuthStateService);
  const balanceService = TestBed.inject(BalanceService);
  const userService = TestBed.inject(UserService);
  const requests = TestBed.inject(HttpTestingController);
  let shown: BalanceState | null = null;
  balanceService.getInternetBalanceSubject().subscribe((state) => (shown = state));
  authStateService.start(session);

  const next = () => requests.match((request) => request.url.endsWith('/account/balance'))[0];
  /** Asks for the account and publishes the answer, as the screens around login do. */
  const read = () => {
    userService
      .getUserAccountInfo()
      .subscribe((account) => balanceService.updateInternetBalance(account));
    return next();
  };
  const push = (state: BalanceState) =>
    TestBed.inject(OperatorMessages).send('balance', { account: 'cash', ...state });
  return { authStateService, next, push, read, shown: () => shown?.balance ?? null };
}

const account = (balance: number, lscn: string) => ({ balance, reserved: 0, lscn });

describe('the balance', () => {
  it('has the newest state, in whatever order the answers arrive', () => {
    const { read, shown } = logIn();
    const [early, late] = [read(), read()];

    late.flush(account(80, '12'));
    early.flush(account(100, '9'));

    expect(shown()).toBe(80);
  });

  it('follows messages, except those that arrive too late', () => {
    const { read, shown, push } = logIn();
    read().flush(account(100, '9'));

    push(account(80, '12'));
    push(account(90, '11'));

    expect(shown()).toBe(80);
  });

  it('of one player is never shown to the next', () => {
    const { authStateService, read, shown } = logIn();
    read().flush(account(100, '9'));
    const pending = read();

    authStateService.start({ ...session, token: 'other' });

    expect(pending.cancelled).toBe(true);
    expect(shown()).toBeNull();
    read().flush(account(5, '2'));
    expect(shown()).toBe(5);
  });

  it('is unknown when the player logs in again, not 0 as after the logout', () => {
    const { authStateService, shown } = logIn();
    authStateService.end();
    TestBed.inject(BalanceService).updateInternetBalance({ balance: 0 });

    authStateService.start(session);

    expect(shown()).toBeNull();
  });

  it('stays when reading it fails', () => {
    vi.useFakeTimers();
    const { next, read, shown } = logIn();
    read().flush(account(100, '9'));

    for (let request = read(); request; request = next()) {
      request.flush(null, { status: 500, statusText: '' });
      vi.runAllTimers();
    }

    expect(shown()).toBe(100);
    vi.useRealTimers();
  });
});
