import type { IncomingMessage } from 'node:http';

/**
 * The address from which a request comes. A proxy that the operator trusts has added it to `X-Forwarded-For`, as the
 * last entry. Everything before that, and the whole header of anybody else, may be invented.
 */
export function senderOf(
  { headers, socket }: Pick<IncomingMessage, 'headers' | 'socket'>,
  trustedProxies: readonly string[],
): string {
  const neighbour = toPlain(socket.remoteAddress ?? '');
  if (!trustedProxies.includes(neighbour)) return neighbour;
  const entries = String(headers['x-forwarded-for'] ?? '').split(',');
  return toPlain(entries.at(-1)!.trim()) || neighbour;
}

/** Node writes "::ffff:10.0.0.7" for a caller who uses the older addresses. */
const toPlain = (address: string): string => address.replace(/^::ffff:/i, '');
