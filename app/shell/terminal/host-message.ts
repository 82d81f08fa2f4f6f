import type { KioskInboundMessage } from '../../shared/kiosk/terminal-messages';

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
