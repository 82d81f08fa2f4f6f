import { TestBed } from '@angular/core/testing';
import { Platform } from '@ionic/angular/platform';
import { NativeBridge } from '../../platform/native/native-bridge';
import { DialogService } from '../dialogs/dialog.service';
import { KioskHandlerService } from '../kiosk/kiosk-handler.service';
import { PlatformService } from '../platform-checks/platform.service';
import { InAppBrowserService } from './in-app-browser.service';

const address = 'https://example.com/';

/** Opens the address on a platform and tells what happened to it. */
async function open(
  operation: 'openInNewTab' | 'openExternalLinkInDefault' | 'openExternalLinkInDefaultBrowser',
  on: { kit?: string[]; iosShell?: boolean; iosBrowser?: boolean; terminal?: boolean } = {},
  target = address,
): Promise<string[]> {
  const events: string[] = [];
  vi.stubGlobal('open', (_: string, name: string, features: string) => {
    events.push(`window ${name} ${features}`);
  });
  vi.stubGlobal('location', { origin: address, assign: () => events.push('this page') });
  const openBrowser = ({ windowName }: { windowName: string }) => events.push(`app ${windowName}`);
  TestBed.configureTestingModule({
    providers: [
      { provide: NativeBridge, useValue: { openBrowser } },
      { provide: DialogService, useValue: {} },
      { provide: Platform, useValue: { is: (tag: string) => on.kit?.includes(tag) ?? false } },
      {
        provide: PlatformService,
        useValue: {
          isPlatformIos: () => on.iosShell ?? false,
          isIosBrowserMobile: () => on.iosBrowser ?? false,
        },
      },
    ],
  });
  if (on.terminal) TestBed.inject(KioskHandlerService).enableKioskMode();
  await TestBed.inject(InAppBrowserService)[operation](target);
  return events;
}

describe('InAppBrowserService', () => {
  afterEach(() => vi.unstubAllGlobals());

  it('opens the system browser, except where a phone browser blocks new windows', async () => {
    expect(await open('openExternalLinkInDefaultBrowser')).toEqual(['app _system']);
    TestBed.resetTestingModule();
    expect(await open('openExternalLinkInDefaultBrowser', { iosBrowser: true })).toEqual([
      'this page',
    ]);
  });

  it.each([
    { where: 'Android', on: { kit: ['android'] }, events: ['window _system noopener'] },
    { where: 'an iPhone browser', on: { iosBrowser: true }, events: ['this page'] },
    { where: 'a desktop', on: {}, events: ['app _system'] },
  ])('opens a new tab on $where', async ({ on, events }) => {
    expect(await open('openInNewTab', on)).toEqual(events);
  });

  it.each([
    { where: 'the iOS shell', on: { kit: ['hybrid'], iosShell: true }, target: '_top' },
    { where: 'the Android shell', on: { kit: ['hybrid', 'android'] }, target: '_blank' },
    { where: 'a browser', on: {}, target: '_blank' },
  ])('opens $target in $where', async ({ on, target }) => {
    expect(await open('openExternalLinkInDefault', on)).toEqual([`window ${target} noopener`]);
  });

  it('opens nothing on a betting-shop terminal', async () => {
    expect(await open('openExternalLinkInDefaultBrowser', { terminal: true })).toEqual([]);
  });

  it('hands a telephone number over without a new window', async () => {
    expect(await open('openExternalLinkInDefaultBrowser', {}, 'tel:0800123456')).toEqual([
      'this page',
    ]);
  });

  it('opens nothing for a script address', async () => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue();

    expect(await open('openInNewTab', {}, 'javascript:alert(1)?token=T#T')).toEqual([]);
    expect(warn).toHaveBeenCalledWith(expect.anything(), 'javascript:alert(1)');
  });
});
