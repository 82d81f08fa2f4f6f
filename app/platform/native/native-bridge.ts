import { Service } from '@angular/core';
import { defer, map, mergeMap, Observable, switchMap } from 'rxjs';
import { callPlugin, NativePlatform, nativeShell, pluginEvents } from '../base/page/native-shell';
import { openScriptedWindow, ScriptedWindow } from './scripted-window';
import { webPushToken } from './web-push';

/** Only "granted" allows the use; all other values do not. */
export type DevicePermission = 'granted' | 'denied' | 'prompt' | 'prompt-with-rationale';

export interface BrowserRequest {
  url: string;
  presentationStyle?: 'fullscreen';
  windowName?: '_self' | '_system';
}

export interface PhotoRequest {
  source: 'camera' | 'photos';
  /** Percent. */
  quality: number;
}

export interface Photo {
  /** The kind of the picture, such as "jpeg". */
  format: string;
  base64String: string;
}

export interface ScanOptions {
  formats: string[];
  lensFacing: 'BACK' | 'FRONT';
}

export interface ScannedCode {
  displayValue: string;
  /** Device pixels, clockwise from the top left. */
  cornerPoints?: [number, number][];
}

export interface PushMessage {
  data?: Record<string, unknown>;
}

export interface PushAction {
  /** "tap" for a plain tap. */
  actionId: string;
  notification: PushMessage;
}

type KeyboardEventName =
  'keyboardWillShow' | 'keyboardDidShow' | 'keyboardWillHide' | 'keyboardDidHide';

const vibrationsMs = { success: 30, warning: 60, error: 90 };

/**
 * The only access to the functions of the phone. In a browser each operation does what the browser can
 * do. If that is nothing, it does nothing, or rejects when the caller needs a result. Nothing is cached.
 */
@Service()
export class NativeBridge {
  getPlatform(): NativePlatform {
    return nativeShell()?.getPlatform() ?? 'web';
  }

  isNative(): boolean {
    return nativeShell()?.isNativePlatform() ?? false;
  }

  lockOrientation(orientation: 'portrait'): Promise<void> {
    return this.onPhone('ScreenOrientation', 'lock', { orientation });
  }

  unlockOrientation(): Promise<void> {
    return this.onPhone('ScreenOrientation', 'unlock');
  }

  /** The animated splash screen is not part of the bridge. It is an object of its own on the page. */
  async hideAnimatedSplash(): Promise<void> {
    const { lottie } = globalThis as {
      lottie?: { splashscreen?: { id?: string; hide?(): Promise<void> } };
    };
    if (!lottie?.splashscreen) return;
    lottie.splashscreen.id = 'lottie-splash-screen';
    await lottie.splashscreen.hide?.();
  }

  /** The app stays as it is until the player opens it again. */
  minimizeApp(): Promise<void> {
    return this.onPhone('App', 'minimizeApp');
  }

  clearWebViewCache(): Promise<void> {
    return this.onPhone('WebViewCache', 'clear');
  }

  /** Stores the file in the application's own data folder. */
  downloadFile(file: { path: string; url: string }): Promise<{ path: string }> {
    return callPlugin('Filesystem', 'downloadFile', { ...file, directory: 'DATA' });
  }

  /** Lets the player choose the program. */
  openFile(filePath: string, contentType: string): Promise<void> {
    return callPlugin('FileOpener', 'open', { filePath, contentType, openWithDefault: false });
  }

  async openBrowser(request: BrowserRequest): Promise<void> {
    if (this.isNative()) return callPlugin('Browser', 'open', request);
    const opened = request.windowName !== '_self' && window.open(request.url, '_blank');
    // Its page must not reach this one. `noopener` would also hide whether there is a window.
    if (opened) opened.opener = null;
    // Browsers refuse windows that come long after the tap, as when the operator's answer was slow.
    else location.assign(request.url);
  }

  /** Opens a page in a window of the app, in which the client can run scripts. */
  openWindow(
    url: string,
    target: string,
    options: Record<string, string>,
  ): Promise<ScriptedWindow> {
    return openScriptedWindow(url, target, options);
  }

  async hapticNotification(type: 'success' | 'warning' | 'error'): Promise<void> {
    if (!this.isNative()) return this.vibrate(vibrationsMs[type]);
    await callPlugin('Haptics', 'notification', { type: type.toUpperCase() });
  }

  async vibrate(duration: number): Promise<void> {
    if (this.isNative()) await callPlugin('Haptics', 'vibrate', { duration });
    // Not every browser can vibrate.
    else navigator.vibrate?.(duration);
  }

  /** Whether the phone allows push messages. For browsers see `requestWebPushToken`. */
  async checkPushPermission(): Promise<DevicePermission> {
    if (!this.isNative()) return 'denied';
    return this.permission('PushNotifications', 'checkPermissions', 'receive');
  }

  async requestPushPermission(): Promise<DevicePermission> {
    if (!this.isNative()) return 'denied';
    return this.permission('PushNotifications', 'requestPermissions', 'receive');
  }

  registerPush(): Promise<void> {
    return this.onPhone('PushNotifications', 'register');
  }

  /** An iPhone reports the token of Apple, with which the operator cannot reach it by Firebase. */
  pushTokens(): Observable<string> {
    return pluginEvents<{ value: string }>('PushNotifications', 'registration').pipe(
      switchMap(async ({ value }) => {
        if (this.getPlatform() !== 'ios') return value;
        const firebase = callPlugin<{ token: string }>('FCM', 'getToken');
        // Without this plugin, the token still names the phone.
        return firebase.then(({ token }) => token).catch(() => value);
      }),
    );
  }

  pushRegistrationErrors(): Observable<unknown> {
    return pluginEvents('PushNotifications', 'registrationError');
  }

  pushMessages(): Observable<PushMessage> {
    return pluginEvents('PushNotifications', 'pushNotificationReceived');
  }

  pushActions(): Observable<PushAction> {
    return pluginEvents('PushNotifications', 'pushNotificationActionPerformed');
  }

  subscribeToTopic(topic: string): Promise<void> {
    return this.onPhone('FCM', 'subscribeTo', { topic });
  }

  unsubscribeFromTopic(topic: string): Promise<void> {
    return this.onPhone('FCM', 'unsubscribeFrom', { topic });
  }

  /** Fails when the player or the browser refuses. */
  requestWebPushToken(): Observable<string> {
    return defer(webPushToken);
  }

  setStatusBarStyle(style: 'DARK' | 'LIGHT' | 'DEFAULT'): Promise<void> {
    return this.onPhone('StatusBar', 'setStyle', { style });
  }

  setStatusBarColor(color: string): Promise<void> {
    return this.onPhone('StatusBar', 'setBackgroundColor', { color });
  }

  logAnalyticsEvent(event: { name: string; params: Record<string, unknown> }): Promise<void> {
    return this.report('FirebaseAnalytics', 'logEvent', event);
  }

  setMetricsKey(key: string): Promise<void> {
    return this.report('AppMetrica', 'setKey', { key });
  }

  activateMetrics(parameters: Record<string, unknown>): Promise<void> {
    return this.report('AppMetrica', 'activate', parameters);
  }

  reportMetricsEvent(event: { eventName: string; [attribute: string]: unknown }): Promise<void> {
    return this.report('AppMetrica', 'reportEvent', event);
  }

  /** Height of the keyboard in pixels with each event; 0 when it hides. */
  keyboardEvents(name: KeyboardEventName): Observable<number> {
    return pluginEvents<{ keyboardHeight?: number } | undefined>('Keyboard', name).pipe(
      map((event) => event?.keyboardHeight ?? 0),
    );
  }

  async checkPositionPermission(): Promise<DevicePermission> {
    if (this.isNative()) return this.permission('Geolocation', 'checkPermissions', 'location');
    return (await navigator.permissions.query({ name: 'geolocation' })).state;
  }

  async requestPositionPermission(): Promise<DevicePermission> {
    if (this.isNative()) return this.permission('Geolocation', 'requestPermissions', 'location');
    // A browser cannot ask for this permission alone. It asks when a position is requested.
    await this.getCurrentPosition({}).catch(() => undefined);
    return this.checkPositionPermission();
  }

  async getCurrentPosition(
    options: PositionOptions,
  ): Promise<{ coords: { latitude: number; longitude: number } }> {
    if (this.isNative()) return callPlugin('Geolocation', 'getCurrentPosition', options);
    return new Promise((resolve, reject) =>
      navigator.geolocation.getCurrentPosition(resolve, reject, options),
    );
  }

  checkCameraPermission(): Promise<DevicePermission> {
    return this.permission('Camera', 'checkPermissions', 'camera');
  }

  requestCameraPermission(): Promise<DevicePermission> {
    return this.permission('Camera', 'requestPermissions', 'camera');
  }

  /** Rejects when the player cancels. */
  takePhoto({ source, quality }: PhotoRequest): Promise<Photo> {
    return callPlugin('Camera', 'getPhoto', {
      source: source.toUpperCase(),
      quality,
      resultType: 'base64',
      allowEditing: false,
      saveToGallery: false,
      correctOrientation: true,
    });
  }

  requestScanPermission(): Promise<DevicePermission> {
    return this.permission('BarcodeScanner', 'requestPermissions', 'camera');
  }

  startScan(options: ScanOptions): Promise<void> {
    return callPlugin('BarcodeScanner', 'startScan', options);
  }

  stopScan(): Promise<void> {
    return callPlugin('BarcodeScanner', 'stopScan');
  }

  scannedCodes(): Observable<ScannedCode> {
    return pluginEvents<{ barcodes: ScannedCode[] }>('BarcodeScanner', 'barcodesScanned').pipe(
      mergeMap(({ barcodes }) => barcodes),
    );
  }

  toggleTorch(): Promise<void> {
    return callPlugin('BarcodeScanner', 'toggleTorch');
  }

  async isTorchAvailable(): Promise<boolean> {
    return (await callPlugin<{ available: boolean }>('BarcodeScanner', 'isTorchAvailable'))
      .available;
  }

  setZoomRatio(zoomRatio: number): Promise<void> {
    return callPlugin('BarcodeScanner', 'setZoomRatio', { zoomRatio });
  }

  async getMinZoomRatio(): Promise<number> {
    return (await callPlugin<{ zoomRatio: number }>('BarcodeScanner', 'getMinZoomRatio')).zoomRatio;
  }

  async getMaxZoomRatio(): Promise<number> {
    return (await callPlugin<{ zoomRatio: number }>('BarcodeScanner', 'getMaxZoomRatio')).zoomRatio;
  }

  async canShare(): Promise<boolean> {
    if (!this.isNative()) return typeof navigator.share === 'function';
    return (await callPlugin<{ value: boolean }>('Share', 'canShare')).value;
  }

  async share(content: { url: string }): Promise<void> {
    await (this.isNative() ? callPlugin('Share', 'share', content) : navigator.share(content));
  }

  /** For operations that have no meaning in a browser. There they do nothing. */
  private async onPhone(plugin: string, method: string, options?: object): Promise<void> {
    if (this.isNative()) await callPlugin(plugin, method, options);
  }

  /** Reports to the phone's analytics. In a browser the report is only logged. */
  private async report(plugin: string, method: string, details: object): Promise<void> {
    if (this.isNative()) await callPlugin(plugin, method, details);
    else console.debug(`${plugin}.${method}`, details);
  }

  private async permission(
    plugin: string,
    method: 'checkPermissions' | 'requestPermissions',
    right: string,
  ): Promise<DevicePermission> {
    const options = method === 'requestPermissions' ? { permissions: [right] } : undefined;
    return (await callPlugin<Record<string, DevicePermission>>(plugin, method, options))[right];
  }
}
