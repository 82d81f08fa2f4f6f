import { showPlayersSlip } from '../open-slip.fixture';

it('places nothing with a tap on "accept" that comes when the old odd is back', async () => {
  const { fixture, find, place, changeOdd } = await showPlayersSlip();
  const mainButton = () => find('.btn--main')!;
  await changeOdd(1.4);
  expect(mainButton().textContent).toContain('accept');
  await vi.waitUntil(() => !mainButton().ariaDisabled);

  await changeOdd(1.5);
  mainButton().click();
  expect(place).not.toHaveBeenCalled();

  await vi.waitUntil(() => !mainButton().ariaDisabled);
  mainButton().click();
  await fixture.whenStable();
  expect(place).toHaveBeenCalledOnce();
});

it.each(['.btn--main', '.new-odd'])(
  'accepts no odd with %s that has just changed again',
  async (selector) => {
    const { fixture, find, changeOdd } = await showPlayersSlip();
    const accept = () => find(selector)!;
    await changeOdd(1.4);
    expect(accept().ariaDisabled).toBe('true');
    await vi.waitUntil(() => !accept().ariaDisabled);

    await changeOdd(1.2);
    accept().click();
    await fixture.whenStable();
    expect(accept().textContent).toContain('1.20');

    await vi.waitUntil(() => !accept().ariaDisabled);
    accept().click();
    await vi.waitUntil(() => !find('.new-odd'));
  },
);
