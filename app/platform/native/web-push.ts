import { textOf } from '../base/configuration/settings';
import { loadScript, scriptAddress } from '../base/outside/outside-scripts';

interface PushClient {
  apps: unknown[];
  initializeApp(options: Record<string, unknown>): unknown;
  messaging(): {
    getToken(options: {
      vapidKey: unknown;
      serviceWorkerRegistration: ServiceWorkerRegistration;
    }): Promise<string>;
  };
}

const optionNames = [
  'apiKey',
  'authDomain',
  'databaseURL',
  'projectId',
  'storageBucket',
  'messagingSenderId',
  'appId',
  'measurementId',
  'vapidKey',
] as const;

/** Whether the operator has a push service. Without one, browsers get no messages. */
export const hasWebPush = (): boolean => textOf('firebase.web.apiKey') !== '';

/** Settings of the push service in the form that its library expects. */
export function webPushOptions(): Record<string, unknown> {
  return Object.fromEntries(
    optionNames.map((name) => [name, textOf(`firebase.web.${name}`) || undefined]),
  );
}

/** Asks the player for the permission, then the push service for the token of this browser. */
export async function webPushToken(): Promise<string> {
  if (!hasWebPush()) throw new Error('The operator has no push service');
  if ((await Notification.requestPermission()) !== 'granted') {
    throw new Error('Notifications are refused in this browser');
  }
  const options = webPushOptions();
  const loaded =
    (await loadScript(scriptAddress('pushApp'))) &&
    (await loadScript(scriptAddress('pushMessaging')));
  if (!loaded) throw new Error('The push service cannot be reached');
  const client = (globalThis as unknown as { firebase: PushClient }).firebase;
  if (client.apps.length === 0) client.initializeApp(options);
  return client.messaging().getToken({
    vapidKey: options['vapidKey'],
    serviceWorkerRegistration: await installPushWorker(options),
  });
}

/** The worker shows messages while the client is closed. It has a scope of its own beside the offline worker. */
function installPushWorker(options: Record<string, unknown>): Promise<ServiceWorkerRegistration> {
  const settings = new URLSearchParams({
    pushApp: scriptAddress('pushApp') ?? '',
    pushMessaging: scriptAddress('pushMessaging') ?? '',
  });
  for (const [name, value] of Object.entries(options)) {
    if (typeof value === 'string') settings.set(name, value);
  }
  return navigator.serviceWorker.register(`firebase-messaging-sw.js?${settings.toString()}`, {
    scope: 'firebase-cloud-messaging-push-scope',
  });
}
