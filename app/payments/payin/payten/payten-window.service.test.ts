import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { EMPTY, NEVER, Observable, of } from 'rxjs';
import { GlobalConfig } from '../../../platform/base/global-config';
import { NativeBridge } from '../../../platform/native/native-bridge';
import type { ScriptedWindow } from '../../../platform/native/scripted-window';
import { PaytenService } from '../../../platform/payments/payten.service';
import { UtilsService } from '../../../shared/platform-checks/utils.service';
import { PaymentNoticesService } from '../../notices/payment-notices.service';
import { PayInResultsService } from '../pay-in-results.service';
import { PaytenWindowService } from './payten-window.service';

const address = 'https://bank.example/cards/a%22b';
const encryptedData = `"'\\</script>\n`;

const session = { sessionToken: 'token', depositUuid: 'a1' };
const askForPatience = vi.fn();

afterEach(() => void vi.restoreAllMocks());

function setUp(payOnCardPage: (...order: never[]) => Observable<object>, openWindow = vi.fn()) {
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: NativeBridge, useValue: { openWindow } },
      { provide: PaytenService, useValue: { payOnCardPage } },
      { provide: UtilsService, useValue: { isPlatformIos: () => true } },
      { provide: PayInResultsService, useValue: { tell: () => undefined } },
      { provide: PaymentNoticesService, useValue: { askForPatience } },
    ],
  });
  return TestBed.inject(PaytenWindowService);
}

it.each([
  { payment: 'without an answer', comes: NEVER, afterMs: 20_000, isSent: true, requests: 1 },
  { payment: 'with a result', comes: of({}), afterMs: 0, isSent: true, requests: 0 },
  { payment: 'that was not sent', comes: EMPTY, afterMs: 0, isSent: false, requests: 0 },
])('a payment $payment frees the form', async ({ comes, afterMs, isSent, requests }) => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  askForPatience.mockClear();

  const freed = setUp(() => comes).pay('100.00', session, address, encryptedData);
  await vi.advanceTimersByTimeAsync(afterMs);

  expect(await freed).toBe(isSent);
  expect(askForPatience).toHaveBeenCalledTimes(requests);
});

it('posts the encrypted card to the card page once, and follows the payment until the window closes', async () => {
  GlobalConfig.icParams = { paytenRedirectionPageUrl: 'https://bank.example/' };
  const listeners = new Map<string, () => void>();
  const page: ScriptedWindow = {
    on: (event, listener) => void listeners.set(event, listener),
    off: (event) => void listeners.delete(event),
    // eslint-disable-next-line @typescript-eslint/no-implied-eval, @typescript-eslint/no-unsafe-call -- as the phone does
    executeScript: (code) => Promise.resolve(new Function(code)() as undefined),
    close: vi.fn(),
  };
  const openWindow = vi.fn(() => Promise.resolve(page));
  const stopped = vi.fn();
  const payOnCardPage = (_amount: string, _session: object, openCardPage: () => void) =>
    new Observable<never>(() => {
      openCardPage();
      return stopped;
    });
  const service = setUp(payOnCardPage, openWindow);
  const posts: unknown[] = [];
  vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(function (
    this: HTMLFormElement,
  ) {
    posts.push([this.action, new FormData(this).get('encryptedData')]);
  });

  await service.pay('100.00', session, address, encryptedData);
  const load = listeners.get('loadstop')!;
  load();

  expect(openWindow).toHaveBeenCalledWith(
    'https://bank.example/',
    '_blank',
    expect.objectContaining({ hardwareback: 'no', closebuttoncaption: 'global.close' }),
  );
  expect(posts).toEqual([[address, encryptedData.replace('\n', '')]]);
  expect(listeners.has('loadstop')).toBe(false);
  expect(stopped).not.toHaveBeenCalled();
  listeners.get('exit')!();
  expect(stopped).toHaveBeenCalled();
});
