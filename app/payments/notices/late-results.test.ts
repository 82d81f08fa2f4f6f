import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { EMPTY, NEVER, Observable, of, throwError } from 'rxjs';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { CurrentPlayerService } from '../../platform/base/session/current-player.service';
import { providePlatform } from '../../platform/platform.fixture';
import { LateResults } from './late-results';

const refusal = (status: number) => throwError(() => new HttpErrorResponse({ status }));

it.each<{ outcome: string; comes: Observable<string>; player?: string; expected: unknown[] }>([
  { outcome: 'a result', comes: of('paid'), expected: ['paid'] },
  { outcome: 'a refusal to say it', comes: refusal(400), expected: [null] },
  { outcome: 'the end of the session', comes: refusal(401), expected: [] },
  { outcome: 'a result that another tab shows', comes: EMPTY, expected: [] },
  { outcome: 'no answer', comes: NEVER, expected: ['late'] },
  {
    outcome: 'no record of the player, so the request still waits',
    comes: NEVER,
    player: '',
    expected: ['payment.not_sent'],
  },
])('a form that waits for money hears of $outcome', ({ comes, player = 'ana', expected }) => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  TestBed.configureTestingModule({ providers: [providePlatform()] });
  vi.spyOn(TestBed.inject(AuthStateService), 'isAuthenticated').mockReturnValue(true);
  TestBed.inject(CurrentPlayerService).uuid.publish(player);
  const heard: unknown[] = [];
  const tell = (text: string) => {
    heard.push(text);
    return Promise.resolve({} as HTMLIonAlertElement);
  };
  const lateResults = TestBed.runInInjectionContext(() => new LateResults('late', tell));

  lateResults.awaited(comes).subscribe((result) => heard.push(result));
  vi.advanceTimersByTime(20_000);

  expect(heard).toEqual(expected);
});
