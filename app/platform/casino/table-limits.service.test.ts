import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { providePlatform } from '../platform.fixture';
import type { CasinoGame } from './casino-game';
import { TableLimitsService } from './table-limits.service';

it('asks again after a failed request, and tells open lobbies to do so', async () => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockReturnValue();
  TestBed.configureTestingModule({ providers: [providePlatform()] });
  const service = TestBed.inject(TableLimitsService);
  const request = () =>
    TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith('table-limits.json'));
  const table = { gameId: '5', provider: 'VIVO_GAMES' } as CasinoGame;

  const missed = service.fill([table]);
  request().flush(null, { status: 404, statusText: 'No' });
  expect(await missed).toEqual([table]);
  expect(service.missed()).toBe(0);
  await vi.advanceTimersByTimeAsync(30_000);
  expect(service.missed()).toBe(1);

  const filled = service.fill([table]);
  const limits = [{ limitID: '1' }];
  request().flush({ 5: limits });
  expect(await filled).toEqual([{ ...table, limits }]);
});
