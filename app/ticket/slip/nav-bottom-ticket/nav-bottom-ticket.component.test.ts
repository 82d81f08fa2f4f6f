import { TestBed } from '@angular/core/testing';
import { slipOf, tap, tipOf } from '../../../platform/ticket/slip.fixture';
import { SlipOddsService } from '../../../platform/ticket/slip-odds.service';
import { changeMatch } from '../../../platform/ticket/slip-picks';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { showPlayersSlip, showSlip } from '../open-slip.fixture';

it.each([
  { key: 'F', on: ':has(+ [id="2-ticket"]) .choice', next: ':has(+ [id="2-ticket"]) .selected' },
  { key: 'a removal', on: '[id="2-ticket"] .icon-btn', next: '[id="3-ticket"] .icon-btn' },
  { key: 'the last removal', on: '[id="3-ticket"] .icon-btn', next: '[id="2-ticket"] .icon-btn' },
])('keeps the focus on the slip after $key', async ({ on, next }) => {
  const { fixture, find } = await showSlip([1.5], [2], [3]);
  TestBed.inject(TicketService).toggleSystem(true);
  await fixture.whenStable();

  find(on)!.focus();
  find(on)!.click();
  await fixture.whenStable();

  expect(document.activeElement).toBe(find(next));
});

it.each(['', '0'])(
  'promises no win for the stake "%s", and the button asks for one',
  async (text) => {
    const { fixture, find } = await showPlayersSlip(1.5);
    const field = find('tq-ticket-stake input')!;
    expect(find('.win dd')?.textContent).toMatch(/150[.,]00/);

    Object.assign(field, { value: text }).dispatchEvent(new Event('input'));
    await fixture.whenStable();

    expect(find('.win dd')?.textContent.trim()).toBe('–');
    expect(find('.btn--main')?.disabled).toBe(false);
  },
);

it('says before the tap that a match can only be played with others', async () => {
  const { fixture, find, slip } = await showSlip([1.5], [2]);
  const demand = (conditions: number) =>
    slip.change((before) => changeMatch(before, 2, (match) => ({ ...match, conditions })));

  demand(3);
  await fixture.whenStable();
  expect(find('.ticket-note')?.textContent).toContain('ticket.too_few_matches');

  demand(2);
  await fixture.whenStable();
  expect(find('.ticket-note')).toBeNull();
});

it('promises no win for two bets on the same match', async () => {
  const { fixture, find, slip } = await showSlip([1.5], [2]);
  slip.change((before) => changeMatch(before, 2, (match) => ({ ...match, mainMatchCode: 1 })));
  await fixture.whenStable();

  expect(find('.ticket-note')?.textContent).toContain('ticket.match_twice');
  const figures = find('tq-ticket-sum')!.querySelectorAll('dd');
  expect([...figures].map(({ textContent }) => textContent.trim())).toEqual(['2', '–', '–']);
});

it('marks a live pick, offers to accept its changes, and keeps it off express tickets', async () => {
  const { fixture, find, slip } = await showSlip([1.5]);
  expect([find('.live-mark'), find('[role=switch]')]).toEqual([null, null]);
  expect(find('.btn--express')?.disabled).toBe(false);

  slip.change((before) => tap(before, 2, tipOf(11, 2, true)));
  TestBed.inject(SlipOddsService).take([{ matchCode: 2, pickCode: 11, odd: 1.8 }]);
  await fixture.whenStable();
  expect(find('[id="2-ticket"] .live-mark')).not.toBeNull();
  expect(find('.btn--express')?.disabled).toBe(true);
  expect(find('.new-odd')).not.toBeNull();

  find('[role=switch]')?.click();
  await fixture.whenStable();
  expect(find('.new-odd')).toBeNull();
  expect(slip.maxWin).toBe(270);

  slip.change(() => slipOf(100, [1.5]));
  await fixture.whenStable();
  expect(find('[role=switch][aria-checked=true]'), 'it holds for other picks too').not.toBeNull();
  localStorage.clear();
});

it('shows no win for an unclear stake, even when it began as a clear one', async () => {
  const { fixture, find } = await showSlip([2]);
  const field = find('tq-ticket-stake input')!;
  const winAfter = async (text: string) => {
    field.value = text;
    field.dispatchEvent(new Event('input'));
    await fixture.whenStable();
    return find('.win dd')?.textContent.trim();
  };

  expect(await winAfter('2.50')).toMatch(/^5[.,]00$/);
  expect(await winAfter('2.500')).toBe('–');
  localStorage.clear();
});
