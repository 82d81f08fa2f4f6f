import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';
import type { PlayerReply } from '../../../platform/account/player-records';
import { UserInfoService } from '../../../platform/account/user-info.service';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { providePlatform } from '../../../platform/platform.fixture';
import { OpenSlip } from '../../../platform/ticket/open-slip';
import { slipOf, tap, tipOf } from '../../../platform/ticket/slip.fixture';
import { SlipOddsService } from '../../../platform/ticket/slip-odds.service';
import { changeMatch } from '../../../platform/ticket/slip-picks';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { BetPlacingService } from '../bet-placing.service';
import { ContentTicketComponent } from '../content-ticket/content-ticket.component';
import { NavBottomTicketComponent } from './nav-bottom-ticket.component';

@Component({
  template: '<tq-content-ticket /><tq-nav-bottom-ticket />',
  imports: [ContentTicketComponent, NavBottomTicketComponent],
})
class SlipComponent {}

async function showSlip(...matches: number[][]) {
  localStorage.clear();
  const unused = [MenuController, NavController].map((provide) => ({ provide, useValue: {} }));
  TestBed.configureTestingModule({ providers: [providePlatform(), unused] });
  const fixture = TestBed.createComponent(SlipComponent);
  const find = (selector: string) =>
    (fixture.nativeElement as HTMLElement).querySelector<HTMLButtonElement>(selector);
  const slip = TestBed.inject(OpenSlip);
  slip.change(() => slipOf(100, ...matches));
  await fixture.whenStable();
  return { fixture, find, slip };
}

/** Shows the slip to a player who is logged in and can place it: no status means a finished registration. */
async function showPlayersSlip() {
  const loggedIn = vi.spyOn(AuthStateService.prototype, 'isAuthenticated').mockReturnValue(true);
  onTestFinished(() => loggedIn.mockRestore());
  const shown = await showSlip([1.5]);
  const reply = { userInfo: { uuid: 'ana' }, homePage: null } as PlayerReply;
  TestBed.inject(UserInfoService).accept(reply);
  const changeOdd = async (odd: number) => {
    TestBed.inject(SlipOddsService).take([{ matchCode: 1, pickCode: 11, odd }]);
    await shown.fixture.whenStable();
  };
  await shown.fixture.whenStable();
  const place = vi.spyOn(TestBed.inject(BetPlacingService), 'place').mockResolvedValue();
  return { ...shown, place, changeOdd };
}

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

it.each(['', '0'])(
  'promises no win for the stake "%s", and the button asks for one',
  async (text) => {
    const { fixture, find } = await showPlayersSlip();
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
