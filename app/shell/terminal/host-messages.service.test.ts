import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { LiveRouteService } from '../../live/state/live-route.service';
import { NotificationService } from '../../platform/account/notification.service';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { OfferResetService } from '../../prematch/state/offer-reset.service';
import { OfferNavService } from '../../shared/offer/offer-nav.service';
import { HostMessagesService } from './host-messages.service';

const host = 'https://terminal.example';
const card = { type: 'AUTH', sessionId: 'S', utkn: 'U' };
const match = { sport: 'fudbal', sportId: 'S', specialWord: 'special', matchHomeAway: 'a-v-b' };

/** Plays a message to the window of the client, and returns what the client has done. */
function hear(message: object, from: Partial<MessageEventInit> = {}): unknown[][] {
  const done: unknown[][] = [];
  const note =
    (name: string) =>
    (...values: unknown[]) =>
      void done.push([name, ...values]);
  const provide = (provide: unknown, ...names: string[]) => ({
    provide,
    useValue: Object.fromEntries(names.map((name) => [name, note(name)])),
  });
  GlobalConfig.properties = { kioskHosts: `https://other.example#${host}` };
  TestBed.configureTestingModule({
    providers: [
      provide(Router, 'navigateByUrl'),
      provide(AuthStateService, 'saveToken'),
      provide(NotificationService, 'passProcessedNotification'),
      provide(OfferNavService, 'openLiveSpecialWhenLiveOfferReady'),
      provide(OfferResetService, 'sendResetOfferEvent'),
      provide(LiveRouteService, 'publishSelectedRoute'),
    ],
  });
  TestBed.inject(HostMessagesService);
  const data = { origin: 'KIOSK', ...message };
  dispatchEvent(
    new MessageEvent('message', { source: window.parent, origin: host, data, ...from }),
  );
  return done;
}

it.each([
  { name: 'a host that the operator names', from: {} },
  { name: "the client's own address", from: { origin: location.origin } },
])('$name hands a session over', ({ from }) => {
  expect(hear(card, from)).toEqual([['saveToken', 'S', 'U']]);
});

it.each([
  { name: 'a foreign address', from: { origin: 'https://terminal.example.net' } },
  { name: 'a page without an address', from: { origin: 'null' } },
  { name: 'a window that is not around the client', from: { source: new MessageChannel().port1 } },
  { name: 'the client itself', message: { ...card, origin: 'OFFER_IFRAME' } },
  { name: 'a card without its second token', message: { ...card, utkn: undefined } },
  {
    name: 'a match that leads elsewhere',
    message: { type: 'OPEN_LIVE_SPECIAL', value: { ...match, matchCode: '1/../../x' } },
  },
  { name: 'a slot without a type', message: { type: 'TOOLBAR_SLOT_CHANGE' } },
  { name: 'a type that every object knows', message: { type: 'constructor' } },
])('nothing happens for $name', ({ message = card, from }) => {
  expect(hear(message, from)).toEqual([]);
});

it.each([
  { url: 'sr/uzivo', type: 'BETTING_LIVE_KIOSK', page: 'locale/kiosk/live-offer', resets: 1 },
  { url: 'locale/offer', type: 'RESULTS', page: 'locale/kiosk/results', resets: 0 },
  { url: 'sr/kazino', type: 'CASINO', page: undefined, resets: 1 },
])('the slot $type of the bar opens $page', ({ url, type, page, resets }) => {
  const done = hear({ type: 'TOOLBAR_SLOT_CHANGE', value: { url, type } });
  expect(done.find(([name]) => name === 'navigateByUrl')?.[1]).toBe(page);
  expect(done.filter(([name]) => name === 'sendResetOfferEvent')).toHaveLength(resets);
});
