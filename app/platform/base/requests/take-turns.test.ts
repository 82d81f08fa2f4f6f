import { TestBed } from '@angular/core/testing';
import { firstValueFrom, Subject } from 'rxjs';
import { AuthStateService } from '../session/auth-state.service';
import { takeTurns } from './take-turns';

it('runs one step after the other, and none of a player who has logged out', async () => {
  let token = 'mila';
  const authStateService = { getToken: () => token };
  TestBed.configureTestingModule({
    providers: [{ provide: AuthStateService, useValue: authStateService }],
  });
  const inTurn = TestBed.runInInjectionContext(takeTurns);
  const answers = new Subject<string>();
  const begun: string[] = [];
  const run = (name: string) =>
    inTurn(() => {
      begun.push(name);
      return firstValueFrom(answers);
    });

  const [first, second, third] = ['first', 'second', 'third'].map(run);
  await Promise.resolve();
  expect(begun).toEqual(['first']);
  answers.next('done');
  expect(await first).toBe('done');
  await vi.waitFor(() => expect(begun).toEqual(['first', 'second']));
  token = 'ana';
  answers.next('done');
  await second;

  await expect(third).rejects.toThrow();
  void run('hers');
  await vi.waitFor(() => expect(begun).toEqual(['first', 'second', 'hers']));
});
