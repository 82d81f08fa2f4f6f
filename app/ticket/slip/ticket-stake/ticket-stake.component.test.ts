import { TestBed } from '@angular/core/testing';
import { GlobalConfig } from '../../../platform/base/configuration/global-config';
import { providePlatform } from '../../../platform/platform.fixture';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { TicketStakeComponent } from './ticket-stake.component';

async function showStake() {
  localStorage.clear();
  GlobalConfig.parameterValueMap = { BET_MAX_PAYIN: { value: 5000 } };
  TestBed.configureTestingModule({ providers: providePlatform() });
  const fixture = TestBed.createComponent(TicketStakeComponent);
  await fixture.whenStable();
  const field = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  const slip = TestBed.inject(TicketService).getTicket();
  const type = async (text: string) => {
    const enter = async (value: string) => {
      field.value = value;
      field.dispatchEvent(new Event('input'));
      await fixture.whenStable();
    };
    await enter('');
    for (const key of text) await enter(field.value + key);
  };
  const leave = async () => {
    field.dispatchEvent(new Event('blur'));
    await fixture.whenStable();
  };
  return { fixture, field, slip, type, leave };
}

it.each([
  { typed: '12,', shown: '12,', payin: 12, left: '12.00' },
  { typed: '12.5', shown: '12.5', payin: 12.5, left: '12.50' },
  { typed: '.5', shown: '.5', payin: 0.5, left: '0.50' },
  { typed: '1.000,50', shown: '1.000,50', payin: 1000.5, left: '1000.50' },
  { typed: '2,500.00', shown: '2,500.00', payin: 2500, left: '2500.00' },
  { typed: '1 000', shown: '1 000', payin: 1000, left: '1000.00' },
  { typed: '9000', shown: '5000', payin: 5000, left: '5000.00' },
  { typed: '9.000,00', shown: '5000', payin: 5000, left: '5000.00' },
  { typed: '0', shown: '0', payin: 0, left: '0.00' },
  { typed: '', shown: '', payin: null, left: '' },
])('typing "$typed" shows "$shown" and means $payin', async ({ typed, shown, payin, left }) => {
  const { field, slip, type, leave } = await showStake();

  await type(typed);
  expect(field.value).toBe(shown);
  expect(slip.payin).toBe(payin);

  await leave();
  expect(field.value).toBe(left);
});

it.each(['2.500', '10,000', '1.1599', '1.000.00', '10 50', '2x0', '-50', '1e3'])(
  'takes "%s" for no stake and says so until there is one',
  async (typed) => {
    const { fixture, field, slip, type, leave } = await showStake();
    const warning = () => (fixture.nativeElement as HTMLElement).querySelector('[role=alert]');

    await type(typed);
    await leave();
    expect([field.value, slip.payin]).toEqual([typed, null]);
    expect(warning()).not.toBeNull();

    TestBed.inject(TicketService).increasePayinWithUserBalance(false);
    await fixture.whenStable();
    expect(warning()).toBeNull();
  },
);

it.each([
  { typed: '1.000', alerts: false },
  { typed: '1,000.', alerts: false },
  { typed: '1 0', alerts: false },
  { typed: '1.000.', alerts: false },
  { typed: '1.1599', alerts: true },
  { typed: '2x', alerts: true },
])('raises an alert while "$typed" is being typed: $alerts', async ({ typed, alerts }) => {
  const { fixture, type } = await showStake();

  await type(typed);

  expect(!!(fixture.nativeElement as HTMLElement).querySelector('[role=alert]')).toBe(alerts);
});

it('shows the new stake when a button raises it while the field has the focus', async () => {
  const { fixture, field, slip, type, leave } = await showStake();
  await type('50');

  TestBed.inject(TicketService).increasePayinWithUserBalance(false);
  await fixture.whenStable();
  expect(field.value).toBe('60.00');

  await leave();
  expect(slip.payin).toBe(60);
});

it('tells screen readers the new stake after a tap on a button, and not while it is typed', async () => {
  const { fixture, type } = await showStake();
  const element = fixture.nativeElement as HTMLElement;
  const told = () => element.querySelector('[role=status]')!.textContent.trim();
  expect(told()).toBe('');

  element.querySelector<HTMLElement>('[aria-label="ticket.stake_up"]')!.click();
  await fixture.whenStable();
  expect(told()).toMatch(/^30[.,]00/);

  await type('50');
  expect(told()).toBe('');
});

it('is typed on the keyboard of the host program at a terminal', async () => {
  const { fixture, field, slip } = await showStake();
  const kiosk = TestBed.inject(KioskHandlerService);
  const post = vi.spyOn(kiosk, 'sendMessageToKiosk');
  field.click();
  kiosk.enableKioskMode();

  field.click();
  kiosk.receiveTicketPayinFromKiosk('150');
  await fixture.whenStable();

  const request = { origin: 'OFFER_IFRAME', messageType: 'OPEN_TICKET_PAYIN_KEYBOARD', value: 20 };
  expect(post).toHaveBeenCalledExactlyOnceWith(request);
  expect(field.value).toBe('150.00');

  // It can mean fifty or fifty thousand.
  kiosk.receiveTicketPayinFromKiosk('50.000');
  await fixture.whenStable();
  expect([field.value, slip.payin]).toEqual(['50.000', null]);
});
