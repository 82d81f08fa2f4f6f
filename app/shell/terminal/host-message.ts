import type { LiveSpecialData } from '../../shared/offer/offer-nav.service';

/** A section of the client that the customer has chosen in the bar of the host. */
export interface ToolbarSlot {
  url?: string;
  type: string;
}

/** What the host of a betting-shop terminal sends. Other types exist, but ask for nothing. */
export type KioskInboundMessage =
  | { type: 'VERSION_INFO' | 'OFFER_SEARCH_QUERY'; value: string }
  | { type: 'AUTH'; sessionId: string; utkn: string; rtkn?: string }
  | { type: 'OPEN_LIVE_SPECIAL'; value: LiveSpecialData }
  | { type: 'TOOLBAR_SLOT_CHANGE'; value: ToolbarSlot }
  | { type: 'TICKET_PAYIN'; value: string | number | null }
  | { type: 'AUTH_NOTIFICATION'; value: unknown };

type Fields = Record<string, unknown>;

const isText = (value: unknown): value is string => typeof value === 'string';
const isWord = (value: unknown) => isText(value) && value !== '';
const isPathPart = (value: unknown) =>
  Number.isFinite(value) || (isText(value) && /^[^/?#]+$/.test(value));
const fieldsOf = (value: unknown): Fields => Object(value) as Fields;

const liveMatchPlaces = ['sport', 'sportId', 'specialWord', 'matchHomeAway', 'matchCode'];

/** By type, whether a message has what it needs. */
const isComplete: Record<string, (message: Fields) => boolean> = {
  VERSION_INFO: ({ value }) => isText(value),
  AUTH: ({ sessionId, utkn }) => isWord(sessionId) && isWord(utkn),
  OFFER_SEARCH_QUERY: ({ value }) => isText(value),
  OPEN_LIVE_SPECIAL: ({ value }) =>
    liveMatchPlaces.every((place) => isPathPart(fieldsOf(value)[place])),
  TOOLBAR_SLOT_CHANGE: ({ value }) => isText(fieldsOf(value)['type']),
  TICKET_PAYIN: ({ value }) => value === null || isText(value) || Number.isFinite(value),
  AUTH_NOTIFICATION: () => true,
};

/** Undefined for anything that is not a whole message of a host. */
export function readHostMessage(data: unknown): KioskInboundMessage | undefined {
  const message = fieldsOf(data);
  const { origin, type } = message;
  if (origin !== 'KIOSK' || !isText(type) || !Object.hasOwn(isComplete, type)) return undefined;
  return isComplete[type](message) ? (message as unknown as KioskInboundMessage) : undefined;
}
