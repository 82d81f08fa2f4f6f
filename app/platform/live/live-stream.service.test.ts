import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { BalanceService } from '../account/balance.service';
import { AuthStateService } from '../base/session/auth-state.service';
import { providePlatform } from '../platform.fixture';
import type { LiveMatchHeader, StreamPermission } from './live-records';
import { LiveStreamService } from './live-stream.service';

const match = (matchCode: number) => ({ matchCode, hasStream: true }) as LiveMatchHeader;

describe('LiveStreamService', () => {
  let service: LiveStreamService;
  let operator: HttpTestingController;
  let heard: string[];

  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: providePlatform() });
    service = TestBed.inject(LiveStreamService);
    operator = TestBed.inject(HttpTestingController);
    TestBed.inject(TranslateService).setTranslation('en', {
      'live.match.stream_reason.LOGIN': 'Log in.',
      'live.match.stream_reason.PAYIN': 'Costs $$ only.',
      'live.match.stream_reason.UNKNOWN': 'Wait.',
    });
    TestBed.inject(TranslateService).use('en');
    heard = [];
  });

  afterEach(() => {
    TestBed.inject(AuthStateService).end();
    vi.useRealTimers();
  });

  const logIn = () =>
    TestBed.inject(AuthStateService).start({ token: 'T', utkn: 'U', remembered: false });
  const open = (matchCode: number) =>
    service.openMatchStream(match(matchCode)).subscribe((address) => heard.push(address));

  const request = (path: string) => operator.expectOne(`${location.origin}/ovix/live/${path}`);

  async function answerPermission(permission: StreamPermission): Promise<void> {
    await vi.advanceTimersByTimeAsync(0);
    request('stream-permission').flush(permission);
  }

  it('says why the player may not watch, and asks again when his balance changes', async () => {
    const reason = () => service.replaceStreamNotAllowedMessage('No stream. ${reason}');
    expect(reason()).toBe('No stream. Wait.');

    service.pollIsUserAllowed();
    await vi.advanceTimersByTimeAsync(0);
    expect(reason()).toBe('No stream. Log in.');

    logIn();
    service.pollIsUserAllowed();
    await answerPermission({ allowed: false, reason: 'PAYIN' });
    expect(service.isUserAllowedSnapshot()).toBe(false);
    expect(reason()).toBe('No stream. Costs $$ only.');

    TestBed.inject(BalanceService).updateInternetBalance({ balance: 50, reserved: 0, lscn: '1' });
    await answerPermission({ allowed: true });
    expect(service.isUserAllowedSnapshot()).toBe(true);
  });

  it('forgets the permission of the last player until the operator has answered for the next', async () => {
    const known = vi.fn();
    service.pollIsUserAllowed();
    await vi.advanceTimersByTimeAsync(0);
    logIn();
    service.whenPermissionKnown().subscribe(known);
    service.pollIsUserAllowed();
    expect(known).not.toHaveBeenCalled();
    await answerPermission({ allowed: true });
    expect(known).toHaveBeenCalledOnce();
    expect(service.isUserAllowedSnapshot()).toBe(true);
  });

  it('asks once for the address of a match, and anew for another match or player', async () => {
    open(1);
    open(1);
    request('streams/1').flush({ address: 'https://video.example/1' });
    open(1);
    expect(heard).toEqual(Array(3).fill('https://video.example/1'));

    open(2);
    request('streams/2').flush({ address: 'https://video.example/2' });
    logIn();
    open(2);
    request('streams/2').flush({ address: 'https://video.example/3' });
    expect(heard.slice(3)).toEqual(['https://video.example/2', 'https://video.example/3']);
  });

  it('returns no address when it is refused or unsafe, and asks again the next time', () => {
    open(1);
    request('streams/1').flush('', { status: 403, statusText: 'No' });
    open(1);
    request('streams/1').flush({ address: 'javascript:steal()' });
    expect(heard).toEqual(['', '']);
  });
});
