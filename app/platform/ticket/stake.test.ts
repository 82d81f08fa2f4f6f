import { rules } from './slip.fixture.ts';
import { correctStake, decreaseStake, increaseStake, readStake } from './stake.ts';

const limited = { ...rules, maxPayin: 5000 };

describe('stake', () => {
  it.each([
    { entered: '150', stake: 150 },
    { entered: 1.15, stake: 1.15 },
    { entered: '12,5', stake: 12.5 },
    { entered: 12.999, stake: 12.99 },
    { entered: '12.999', stake: 100 },
    { entered: '5000.01', stake: 5000 },
    { entered: '9'.repeat(400), stake: 5000 },
    { entered: '-5', stake: 100 },
    { entered: -5, stake: 0 },
    { entered: ' ', stake: null },
    { entered: null, stake: null },
    { entered: '1.234,56', stake: 1234.56 },
    { entered: 'abc', stake: 100 },
    { entered: '1e3', stake: 100 },
    { entered: 'Infinity', stake: 100 },
  ])('reads $entered as $stake', ({ entered, stake }) => {
    expect(readStake(entered, 100, limited)).toBe(stake);
  });

  it('moves by the step within its limits', () => {
    expect([decreaseStake(100.1, limited), decreaseStake(25, limited)]).toEqual([90.1, 20]);
    expect([increaseStake(null, limited), increaseStake(4995, limited)]).toEqual([20, 5000]);
    expect([increaseStake(100, limited, 104.5), increaseStake(20, limited, 5)]).toEqual([
      104.5, 20,
    ]);
  });

  it('is lowered to the balance that pays, never raised', () => {
    expect([correctStake(100, 60), correctStake(100, 500)]).toEqual([60, 100]);
    expect([correctStake(100, -5), correctStake(null, 60)]).toEqual([0, null]);
  });
});
