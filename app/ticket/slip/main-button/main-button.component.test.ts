import { showPlayersSlip } from '../open-slip.fixture';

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
  { name: 'a deep fall beside a rise', odds: [1.7, 3], isAccepted: false },
])(
  'a press for the bet meets $name: accepted $isAccepted',
  async ({ before = [], odds, isAccepted }) => {
    const { fixture, find, place, changeOdds } = await showPlayersSlip(...odds.map(() => 2));
    const mainButton = () => find('.btn--main')!;
    await changeOdds(...before);
    await vi.waitUntil(() => !mainButton().ariaDisabled);

    await changeOdds(...odds);
    await new Promise((resolve) => setTimeout(resolve));
    mainButton().click();
    await fixture.whenStable();
    expect(!find('.new-odd')).toBe(isAccepted);
    // What he has accepted unread, he sees before he can bet.
    mainButton().click();
    expect(place).not.toHaveBeenCalled();
  },
);
