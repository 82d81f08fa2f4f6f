import type {
  ContactConsentRequest,
  DeviceRequest,
  DeviceSettings,
  PromotionConsentsRequest,
  StartPageRequest,
  ThemeRequest,
} from '../../app/platform/account/account-requests.ts';
import {
  contactConsents,
  type FastTrackConsent,
  type NotificationSettings,
  type PromotionConsents,
} from '../../app/platform/account/settings-records.ts';
import type { StartPage } from '../../app/platform/base/configuration/global-config.ts';
import type { Operator } from '../operator.ts';
import { Refusal } from '../server/api.ts';
import { flag, optional, text } from '../server/fields.ts';
import { accepted } from '../server/replies.ts';
import { playerReply } from './players.ts';
import { pushTokenOf } from './push-topics.ts';

const startPages: StartPage[] = [
  ...(['OFFER', 'LIVE', 'TOURNAMENTS'] as const),
  ...(['CASINO_SLOT', 'CASINO_LIVE', 'VIRTUAL'] as const),
];

export function settingsDomain(operator: Operator): void {
  const { api, database } = operator;
  const { players } = operator.accounts;
  database.exec(`CREATE TABLE IF NOT EXISTS notification_settings (
    push_token TEXT PRIMARY KEY, record TEXT NOT NULL) STRICT`);

  /** Sets the page with which the client starts. */
  api.post<StartPageRequest>('/ovix/account/home-page', (call) => {
    const { uuid } = players.caller(call);
    const page = optional(text, call.body, 'page') ?? null;
    const homePage = startPages.find((known) => known === page) ?? null;
    if (page !== homePage) throw new Refusal(400, `No start page "${page}"`);
    return playerReply(players.change(uuid, (player) => (player.homePage = homePage)));
  });

  /** Whether the player has chosen the light theme. Null when he has not chosen. */
  api.get('/ovix/account/theme', (call) => ({ light: players.caller(call).lightTheme ?? null }));
  /** Keeps the theme for all devices of the player. */
  api.post<ThemeRequest>('/ovix/account/theme', (call) => {
    const lightTheme = flag(call.body, 'light');
    players.change(players.caller(call).uuid, (player) => (player.lightTheme = lightTheme));
  });

  /** Keeps which push messages a device wants. A device is known by its push token, also when nobody is logged in. */
  api.post<DeviceSettings>('/ovix/account/notification-settings', ({ body }) => {
    const settings: NotificationSettings = {
      bettingDisabled: flag(body, 'bettingDisabled'),
      depositsDisabled: flag(body, 'depositsDisabled'),
      resultsDisabled: flag(body, 'resultsDisabled'),
    };
    database
      .prepare('INSERT OR REPLACE INTO notification_settings VALUES (?, ?)')
      .run(pushTokenOf(body, 'pushToken'), JSON.stringify(settings));
  });
  /** Which push messages a device wants. Null when nothing is known. */
  api.post<DeviceRequest>('/ovix/account/notification-settings/find', ({ body }) => {
    const row = database
      .prepare('SELECT record FROM notification_settings WHERE push_token = ?')
      .get(pushTokenOf(body, 'pushToken'));
    return row ? (JSON.parse(String(row['record'])) as NotificationSettings) : null;
  });

  /** Allows or forbids one way to reach the player. */
  api.post<ContactConsentRequest>('/ovix/account/contact-consents', (call) => {
    const { uuid } = players.caller(call);
    const name = text(call.body, 'consent');
    const consent = contactConsents.find((known) => known === name);
    if (!consent) throw new Refusal(400, `No consent "${name}"`);
    const on = flag(call.body, 'on');
    players.change(uuid, ({ details }) => (details[consent] = on));
    return accepted();
  });

  /** Which promotions the player wants. */
  api.get('/ovix/account/promotion-consents', (call): { data: FastTrackConsent[] } => {
    const { promotionConsents } = players.caller(call);
    return {
      data: Object.entries<boolean>({ ...promotionConsents }).map(([type, optedId]) => ({
        type,
        optedId,
      })),
    };
  });
  /** Sets which promotions the player wants. */
  api.post<PromotionConsentsRequest>('/ovix/account/promotion-consents', (call) => {
    const { uuid } = players.caller(call);
    const consents: PromotionConsents = {
      ft_pushNotification_enabled: flag(call.body, 'ft_pushNotification_enabled'),
      ft_siteNotification_enabled: flag(call.body, 'ft_siteNotification_enabled'),
    };
    players.change(uuid, (player) => {
      player.promotionConsents = consents;
    });
    return consents;
  });
}
