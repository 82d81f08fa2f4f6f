import { firstValueFrom } from 'rxjs';
import { NativeBridge } from './native-bridge';
import { installPhoneShell } from './phone-shell.fixture';

describe('NativeBridge', () => {
  const bridge = new NativeBridge();

  afterEach(() => vi.unstubAllGlobals());

  it('passes operations to the phone and returns what the caller needs', async () => {
    const shell = installPhoneShell({
      platform: 'android',
      answers: {
        'Camera.getPhoto': { format: 'jpeg', base64String: 'AAAA' },
        'Geolocation.requestPermissions': { location: 'denied' },
      },
    });

    expect([bridge.getPlatform(), bridge.isNative()]).toEqual(['android', true]);
    expect(await bridge.takePhoto({ source: 'photos', quality: 100 })).toMatchObject({
      format: 'jpeg',
    });
    expect(await bridge.requestPositionPermission()).toBe('denied');
    await bridge.hapticNotification('success');
    expect(shell.calls).toEqual([
      ['Camera.getPhoto', expect.objectContaining({ source: 'PHOTOS', resultType: 'base64' })],
      ['Geolocation.requestPermissions', { permissions: ['location'] }],
      ['Haptics.notification', { type: 'SUCCESS' }],
    ]);
  });

  it('stops listening to the keyboard when the subscription ends', async () => {
    const shell = installPhoneShell({ platform: 'ios' });
    const heights: number[] = [];

    const keyboard = bridge.keyboardEvents('keyboardWillShow').subscribe((h) => heights.push(h));
    shell.emit('Keyboard.keyboardWillShow', { keyboardHeight: 320 });
    keyboard.unsubscribe();

    await vi.waitFor(() => expect(shell.listening('Keyboard.keyboardWillShow')).toBe(0));
    expect(heights).toEqual([320]);
  });

  it.each([
    { platform: 'android', answers: {}, token: 'phone' },
    { platform: 'ios', answers: { 'FCM.getToken': { token: 'firebase' } }, token: 'firebase' },
  ] as const)('reports the token by which Firebase knows the $platform phone', async (phone) => {
    const shell = installPhoneShell(phone);
    const token = firstValueFrom(bridge.pushTokens());
    shell.emit('PushNotifications.registration', { value: 'phone' });
    expect(await token).toBe(phone.token);
  });

  it('emits scanned codes one by one', () => {
    const shell = installPhoneShell({ platform: 'android' });
    const codes: string[] = [];
    bridge.scannedCodes().subscribe(({ displayValue }) => codes.push(displayValue));

    shell.emit('BarcodeScanner.barcodesScanned', {
      barcodes: [{ displayValue: 'A' }, { displayValue: 'B' }],
    });

    expect(codes).toEqual(['A', 'B']);
  });

  it.each([
    { name: 'allows', opened: { opener: window }, ways: ['window'] },
    { name: 'refuses', opened: null, ways: ['window', 'this page'] },
  ])('leads to an outside page when the browser $name a window', async ({ opened, ways }) => {
    const taken: string[] = [];
    vi.stubGlobal('open', () => (taken.push('window'), opened));
    vi.stubGlobal('location', { assign: () => taken.push('this page') });

    await bridge.openBrowser({ url: 'https://games.example/7', windowName: '_system' });

    expect(taken).toEqual(ways);
    expect(opened?.opener, 'the outside page reaches the client').toBeFalsy();
  });

  it('does in a browser what a browser can do, and rejects the rest', async () => {
    await bridge.lockOrientation('portrait');
    await bridge.hapticNotification('success');
    expect(await bridge.checkPushPermission()).toBe('denied');
    await expect(bridge.takePhoto({ source: 'camera', quality: 100 })).rejects.toThrow();
  });
});
