import { InjectionToken, Type } from '@angular/core';
import type { CasinoGame } from '../../platform/casino/casino-game';

interface GameLauncher {
  start(game: CasinoGame, demo: boolean): void;
}

/**
 * Starts casino games. Their area provides it. The token stands apart from the service that uses it, because the client
 * needs it at the start, and the service only after a tap on a banner.
 */
export const GameLauncherToken = new InjectionToken<() => Promise<Type<GameLauncher>>>(
  'game launcher',
);
