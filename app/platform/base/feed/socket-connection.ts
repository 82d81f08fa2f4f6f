import { map, merge, Observable, of, switchMap, timer } from 'rxjs';
import type { ClientMessage, Greeting, SocketMessage } from './socket-messages';

const checkEveryMs = 2500;
/** On a very slow line, a connection opens so late that it gets these checks in addition. */
const moreChecksToOpen = 5;

/**
 * The operator's messages over one connection. It fails when the connection closes, becomes silent or
 * loses a message. Unsubscribing closes the connection. `doubts` emits when the connection may have been
 * lost unnoticed, for example after a device has slept; it is then tested at once. `wishes` tell the operator
 * which messages the client needs besides those that everybody gets.
 */
export function socketMessages(
  address: string,
  greeting: Greeting,
  doubts: Observable<unknown>,
  wishes: Observable<ClientMessage>,
): Observable<SocketMessage> {
  return new Observable<SocketMessage>((subscriber) => {
    const socket = new WebSocket(address);
    let lastNumber = 0;
    let silentChecks = -moreChecksToOpen;

    const say = (message: ClientMessage) => {
      if (socket.readyState === WebSocket.OPEN) socket.send(JSON.stringify(message));
    };
    const lose = (reason: string) => subscriber.error(new Error(reason));

    socket.onopen = () => {
      silentChecks = 0;
      say({ kind: 'hello', ...greeting });
      subscriber.add(wishes.subscribe(say));
    };
    socket.onclose = () => lose('The connection was closed');
    socket.onmessage = ({ data }) => {
      silentChecks = 0;
      const message = JSON.parse(data as string) as SocketMessage;
      if (message.kind === 'pong') return;
      if (message.number === ++lastNumber) subscriber.next(message);
      else lose('A message is missing');
    };

    const checks = merge(of(false), doubts.pipe(map(() => true))).pipe(
      switchMap((inDoubt) => {
        if (inDoubt && socket.readyState === WebSocket.OPEN) silentChecks = 1;
        return timer(inDoubt ? 0 : checkEveryMs, checkEveryMs);
      }),
    );
    subscriber.add(
      checks.subscribe(() => {
        silentChecks++;
        if (silentChecks === 2) say({ kind: 'ping' });
        if (silentChecks > 2) lose('The operator is silent');
      }),
    );
    subscriber.add(() => socket.close());
  });
}
