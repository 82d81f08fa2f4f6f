import { fromEvent, merge, Observable } from 'rxjs';

/** Tells that the player has begun to do something himself, so that the page must no longer move under his hands. */
export const playerActs = (): Observable<Event> =>
  merge(...['wheel', 'pointerdown', 'keydown'].map((name) => fromEvent(document, name)));
