import type { BlinkingStatus } from '../../platform/account/blinking-status';

/** How far the player is with the outside provider, and where he can begin there. */
export interface WayState {
  status: string;
  url: string;
  message: string;
}

export const unknownWay: WayState = { status: '', url: '', message: '' };

export function toWayState({ ovixResponseStatus, message, data }: BlinkingStatus): WayState {
  if (ovixResponseStatus !== 'OK' || !data) return unknownWay;
  const { status, url } = data;
  if (status === 'PENDING') return message ? { status, url: '', message } : unknownWay;
  return url ? { status, url, message: '' } : unknownWay;
}
