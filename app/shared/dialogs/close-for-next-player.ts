import { filter } from 'rxjs';
import type { CurrentPlayerService } from '../../platform/base/session/current-player.service';

/**
 * A message can name a player's money, or a code with which anybody gets it. So it closes when another
 * player logs in. After the end of a session it stays, because its own player may still be reading it.
 */
export function closeForNextPlayer(
  message: HTMLIonAlertElement | HTMLIonToastElement,
  { uuid }: CurrentPlayerService,
): void {
  const owner = uuid.get();
  if (!owner) return;
  const nextPlayer = uuid.changes.pipe(filter((player) => Boolean(player) && player !== owner));
  // Closes as a tap beside the message does, which is the answer "no" to a question.
  const watch = nextPlayer.subscribe(() => void message.dismiss(undefined, 'backdrop'));
  void message.onDidDismiss().then(() => watch.unsubscribe());
}
