import { TestBed } from '@angular/core/testing';
import { providePlatform } from '../platform.fixture';
import { TournamentService } from './tournament.service';

it('gives up when the operator does not answer, so that the player can try again', async () => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({ providers: [providePlatform()] });
  const failed = vi.fn();
  TestBed.inject(TournamentService).getITournamentList('MOBILE').subscribe({ error: failed });

  await vi.advanceTimersByTimeAsync(19_000);
  expect(failed).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1000);
  expect(failed).toHaveBeenCalledOnce();
});
