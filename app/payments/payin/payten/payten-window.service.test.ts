import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { GlobalConfig } from '../../../platform/base/configuration/global-config';
import { NativeBridge } from '../../../platform/native/native-bridge';
import type { ScriptedWindow } from '../../../platform/native/scripted-window';
import { UtilsService } from '../../../shared/platform-checks/utils.service';
import { PaytenWindowService } from './payten-window.service';

const address = 'https://bank.example/cards/a%22b';
const encryptedData = `"'\\</script>\n`;

afterEach(() => void vi.restoreAllMocks());

it('posts the encrypted card to the card page once, and tells when the player has closed the window', async () => {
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
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: NativeBridge, useValue: { openWindow } },
      { provide: UtilsService, useValue: { isPlatformIos: () => true } },
    ],
  });
  const posts: unknown[] = [];
  vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(function (
    this: HTMLFormElement,
  ) {
    posts.push([this.action, new FormData(this).get('encryptedData')]);
  });

  const { left } = TestBed.inject(PaytenWindowService).open(address, encryptedData);
  await vi.waitFor(() => listeners.get('loadstop')!());

  expect(openWindow).toHaveBeenCalledWith(
    'https://bank.example/',
    '_blank',
    expect.objectContaining({ hardwareback: 'no', closebuttoncaption: 'global.close' }),
  );
  expect(posts).toEqual([[address, encryptedData.replace('\n', '')]]);
  expect(listeners.has('loadstop')).toBe(false);
  listeners.get('exit')!();
  await left;
  expect(page.close).toHaveBeenCalled();
});
