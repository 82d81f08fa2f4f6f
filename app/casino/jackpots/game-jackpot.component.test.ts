import { TestBed } from '@angular/core/testing';
import type { JackpotWinEvent } from '../../platform/casino/jackpot-records';
import { OperatorMessages, providePlatform } from '../../platform/platform.fixture';
import { GameJackpotComponent } from './game-jackpot.component';
import { JackpotHandlerService } from './jackpot-handler.service';

it('shows the levels in turn, and begins anew with the highest after the news of a win', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  TestBed.configureTestingModule({ providers: [providePlatform()] });
  const fixture = TestBed.createComponent(GameJackpotComponent);
  const state = { casino: { GOLD: 3, SILVER: 2, BRONZE: 1 } };
  TestBed.inject(OperatorMessages).send('jackpots', { state });
  const shownAfter = async (seconds: number) => {
    await vi.advanceTimersByTimeAsync(seconds * 1000);
    TestBed.tick();
    return /gold|silver|bronze/.exec((fixture.nativeElement as HTMLElement).textContent)?.[0];
  };
  expect(await shownAfter(1)).toBe('gold');
  expect(await shownAfter(5)).toBe('silver');

  TestBed.inject(JackpotHandlerService).handleWinningJackpot({ key: 'BRONZE' } as JackpotWinEvent);
  expect(await shownAfter(4)).toBe('bronze');
  expect(await shownAfter(2)).toBe('gold');
  expect(await shownAfter(5)).toBe('silver');
});
