import { bonusRows } from './bonus-rows';

const account = (balance: number | string, totalBlockedAmount?: number | string) => ({
  balance,
  freebetTotalBonusInfo:
    totalBlockedAmount === undefined ? null : { totalBlockedAmount, freebetBonusInfoList: [] },
});

describe('bonusRows', () => {
  it.each([
    { name: 'no bonus running', of: account(300), phone: [300, 0], desktop: [300, 0] },
    { name: 'nothing left', of: account(0), phone: [0, 0], desktop: [undefined, 0] },
    {
      name: 'partly locked',
      of: account('900.50', '500'),
      phone: [400.5, 500],
      desktop: [400.5, 500],
    },
    { name: 'all locked', of: account(500, 500), phone: [0, 500], desktop: [undefined, 500] },
  ])('$name', ({ of, phone, desktop }) => {
    for (const [isMobile, [usable, locked]] of [
      [true, phone],
      [false, desktop],
    ] as const) {
      expect(bonusRows(of, isMobile)).toEqual({ usable, locked });
    }
  });
});
