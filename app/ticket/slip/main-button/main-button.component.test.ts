import { TestBed } from '@angular/core/testing';
import type { OpenSlip } from '../../../platform/ticket/open-slip';
import { SlipOddsService } from '../../../platform/ticket/slip-odds.service';
import { nextTask } from '../../../shared/next-task';
import { showPlayersSlip, showSlip } from '../open-slip.fixture';

type Find = (selector: string) => HTMLButtonElement | null;

it('places nothing with a tap on "accept" that comes when the old odd is back', async () => {
  const { fixture, find, place, changeOdds } = await showPlayersSlip(1.5);
  const mainButton = () => find('.btn--main')!;
  await changeOdds(1.4);
  expect(mainButton().textContent).toContain('accept');
  await vi.waitUntil(() => !mainButton().ariaDisabled);

  await changeOdds(1.5);
  mainButton().click();
  expect(place).not.toHaveBeenCalled();

  await vi.waitUntil(() => !mainButton().ariaDisabled);
  mainButton().click();
  await fixture.whenStable();
  expect(place).toHaveBeenCalledOnce();
});

it.each(['.btn--main', '.new-odd'])(
  'accepts no odd with %s that has just fallen again',
  async (selector) => {
    const { fixture, find, changeOdds } = await showPlayersSlip(2.2);
    const accept = () => find(selector)!;
    await changeOdds(1.9);
    expect(accept().ariaDisabled).toBe('true');
    await vi.waitUntil(() => !accept().ariaDisabled);

    await changeOdds(1.2);
    accept().click();
    await fixture.whenStable();
    expect(accept().textContent).toContain('1.20');

    await vi.waitUntil(() => !accept().ariaDisabled);
    accept().click();
    await vi.waitUntil(() => !find('.new-odd'));
  },
);

it.each([
  { name: 'a small fall', odds: [1.9], isAccepted: true },
  { name: 'a rise', odds: [3], isAccepted: true },
  { name: 'a deep fall', odds: [1.7], isAccepted: false },
  { name: 'small falls that are deep together', odds: [1.9, 1.9, 1.9], isAccepted: false },
  {
    name: 'falls that become deep below the worst one',
    before: [1.9, 1.99, 1.99],
    odds: [1.9, 1.91, 1.91],
    isAccepted: false,
  },
  {
    name: 'a deep fall below a deeper one',
    before: [1.2, 1.98],
    odds: [1.2, 1.05],
    isAccepted: false,
  },
  { name: 'a small change of a deep fall', before: [1.55], odds: [1.5], isAccepted: true },
  { name: 'a small fall of a rise', before: [3], odds: [2.8], isAccepted: true },
  { name: 'a rise that is taken back', before: [3], odds: [2.05], isAccepted: false },
  {
    name: 'rises that are taken back together',
    before: [2.2, 2.2, 2.2],
    odds: [2.1, 2.1, 2.1],
    isAccepted: false,
  },
  { name: 'a fall that has become smaller', before: [1.2], odds: [1.7], isAccepted: true },
  { name: 'a deep fall beside a higher rise', odds: [1.7, 3], isAccepted: true },
  { name: 'a deep fall beside a smaller rise', odds: [1.7, 2.1], isAccepted: false },
])(
  'a press for the bet meets $name: accepted $isAccepted',
  async ({ before = [], odds, isAccepted }) => {
    const { fixture, find, place, changeOdds } = await showPlayersSlip(...odds.map(() => 2));
    const mainButton = () => find('.btn--main')!;
    await changeOdds(...before);
    await vi.waitUntil(() => !mainButton().ariaDisabled);

    await changeOdds(...odds);
    await nextTask();
    mainButton().click();
    await fixture.whenStable();
    expect(!find('.new-odd')).toBe(isAccepted);
    // What he has accepted unread, he sees before he can bet.
    mainButton().click();
    expect(place).not.toHaveBeenCalled();
  },
);

it('accepts no lower win of a system unread, although its odds together have risen', async () => {
  const { fixture, find, slip, changeOdds } = await showPlayersSlip(10, 1.2, 1.2);
  slip.change(({ matches, ...rest }) => ({
    ...rest,
    hits: { 1: [1] },
    matches: matches.map((match) => ({ ...match, systemId: '1' })),
  }));
  await fixture.whenStable();

  await changeOdds(5, 2.6);
  await nextTask();
  find('.btn--main')!.click();
  await fixture.whenStable();
  expect(find('.new-odd')).not.toBeNull();
});

it.each([
  { name: 'accepted a risen odd at its pick', act: (find: Find) => find('.new-odd')!.click() },
  { name: 'removed a risen pick', act: (find: Find) => find('.ticket-tip .icon-btn')!.click() },
  { name: 'lowered the stake', act: (_: Find, slip: OpenSlip) => void (slip.payin = 50) },
])('takes a press at once when the player has just $name', async ({ act }) => {
  const { fixture, find, slip, changeOdds } = await showPlayersSlip(2, 2);
  await changeOdds(3, 1.95);
  await vi.waitUntil(() => !find('.new-odd')!.ariaDisabled && !find('.btn--main')!.ariaDisabled);

  act(find, slip);
  await fixture.whenStable();
  expect(find('.btn--main')!.ariaDisabled).toBeNull();
});

it('lets a visitor sign in at once, although an odd has just fallen deeply', async () => {
  const { fixture, find } = await showSlip([2]);
  await vi.waitUntil(() => find('.btn--main')?.ariaDisabled === null);
  TestBed.inject(SlipOddsService).take([{ matchCode: 1, pickCode: 11, odd: 1.5 }]);
  await fixture.whenStable();
  expect(find('.new-odd')).not.toBeNull();
  expect(find('.btn--main')?.ariaDisabled).toBeNull();
});
