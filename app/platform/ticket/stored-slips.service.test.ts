import { TestBed } from '@angular/core/testing';
import { AuthStateService } from '../base/session/auth-state.service';
import { CurrentPlayerService } from '../base/session/current-player.service';
import { providePlatform } from '../platform.fixture';
import { OpenSlip } from './open-slip';
import { betKey, toOrderedSlip } from './placement';
import { tap, tipOf } from './slip.fixture';
import { removeTip } from './slip-picks';
import { StoredSlipsService } from './stored-slips.service';

function open() {
  localStorage.clear();
  TestBed.configureTestingModule({ providers: [providePlatform()] });
  const slip = TestBed.inject(OpenSlip);
  const session = TestBed.inject(AuthStateService);
  const { uuid } = TestBed.inject(CurrentPlayerService);
  return {
    slip,
    pick: (code: number) => slip.edit((before) => tap(before, code, tipOf(11, 1.5))),
    codes: () => slip.getMatchesAsArray().map(({ code }) => code),
    logIn: (player: string) => {
      session.start({ token: player, utkn: player, remembered: true });
      uuid.publish(player);
    },
    logOut: () => {
      session.end();
      uuid.publish(undefined);
    },
  };
}

describe('the slip of a player', () => {
  it('waits for his next login when he has come with new picks', () => {
    const { slip, pick, codes, logIn, logOut } = open();
    logIn('mila');
    pick(1);
    logOut();
    pick(2);
    logIn('mila');
    expect(codes()).toEqual([2]);

    slip.edit((before) => removeTip(before, 2, 11));
    logOut();
    logIn('mila');
    expect(codes()).toEqual([1]);
  });

  it('waits longer when he leaves the new picks behind as well', () => {
    const { slip, pick, codes, logIn, logOut } = open();
    logIn('mila');
    pick(1);
    logOut();
    pick(2);
    logIn('mila');
    logOut();
    logIn('mila');
    expect(codes()).toEqual([2]);

    slip.edit((before) => removeTip(before, 2, 11));
    logOut();
    logIn('mila');
    expect(codes()).toEqual([1]);
  });

  it.each([
    { name: 'placed', isPlaced: true },
    { name: 'put aside', isPlaced: false },
  ])(
    'does not come back with its old stake after it was $name with another one',
    ({ isPlaced }) => {
      const { slip, pick, codes, logIn, logOut } = open();
      for (const player of ['mila', 'ana']) {
        logIn(player);
        pick(1);
        logOut();
      }
      pick(1);
      slip.payin = 50;
      logIn('mila');
      if (isPlaced)
        TestBed.inject(StoredSlipsService).forgetPlaced(betKey(toOrderedSlip(slip.state)), 'mila');
      else {
        logOut();
        logIn('mila');
        expect(slip.payin).toBe(50);
      }
      slip.edit((before) => removeTip(before, 1, 11));

      logOut();
      logIn('mila');
      expect(codes()).toEqual([]);
      logOut();
      logIn('ana');
      expect(codes(), 'the same picks of another player').toEqual([1]);
    },
  );

  it('is emptied by its result when his session ends meanwhile, and does not come back', async () => {
    const { slip, pick, codes, logIn, logOut } = open();
    logIn('mila');
    pick(1);
    const bet = betKey(toOrderedSlip(slip.state));
    slip.lock(true);
    logOut();
    expect(codes(), 'still waits for its result').toEqual([1]);
    slip.lock(false);
    await vi.waitUntil(() => codes().length === 0);

    TestBed.inject(StoredSlipsService).forgetPlaced(bet, 'mila');
    logIn('mila');
    expect(codes()).toEqual([]);
  });
});
