import { inject } from '@angular/core';
import { AuthStateService } from '../session/auth-state.service';

/**
 * Returns a function that runs steps one after the other. A step that still waits when the player's session
 * ends is refused, because its request would go out for the next player.
 */
export function takeTurns(): <T>(step: () => Promise<T>) => Promise<T> {
  const authStateService = inject(AuthStateService);
  let last: Promise<unknown> = Promise.resolve();
  return (step) => {
    const token = authStateService.getToken();
    const done = last.then(() => {
      if (authStateService.getToken() !== token) throw new Error('The session has ended');
      return step();
    });
    last = done.catch(() => undefined);
    return done;
  };
}
