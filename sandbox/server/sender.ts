import type { IncomingMessage } from 'node:http';
import { isIPv6 } from 'node:net';

/**
 * The address from which a request comes, or its network. A proxy that the operator trusts has added it to
 * `X-Forwarded-For`, as the last entry. Everything before that, and the whole header of anybody else, may be invented.
 */
export function senderOf(
  { headers, socket }: Pick<IncomingMessage, 'headers' | 'socket'>,
  trustedProxies: readonly string[],
): string {
  const neighbour = toPlain(socket.remoteAddress ?? '');
  if (!trustedProxies.includes(neighbour)) return networkOf(neighbour);
  const entries = String(headers['x-forwarded-for'] ?? '').split(',');
  return networkOf(toPlain(entries.at(-1)!.trim()) || neighbour);
}

/** Node writes "::ffff:10.0.0.7" for a caller who uses the older addresses. */
const toPlain = (address: string): string => address.replace(/^::ffff:/i, '');

/**
 * "2001:db8::7" → "2001:db8:0:0". Whoever has one IPv6 address has its whole network, and could send each request from
 * another address. Other addresses, and that of this machine, stay as they are.
 */
function networkOf(address: string): string {
  if (!isIPv6(address) || address === '::1') return address;
  const [start, end] = address.split('::').map((part) => (part ? part.split(':') : []));
  const zeros = end ? Array<string>(8 - start.length - end.length).fill('0') : [];
  return [...start, ...zeros, ...(end ?? [])].slice(0, 4).join(':');
}
