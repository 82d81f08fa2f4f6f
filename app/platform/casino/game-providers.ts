import type { ScriptName } from '../base/outside/outside-providers.ts';
import type { Tracker } from '../base/outside/tracker-boxes.ts';
import type { CasinoGame } from './casino-game.ts';

/** A script that draws games into the page, into the element with this id. */
export interface GameDrawing {
  script: Exclude<ScriptName, Tracker>;
  elementId: string;
}

/** What is special about the games of a provider. */
export interface GameProvider {
  /** Without it, the games are pages in a frame. */
  drawing?: GameDrawing;
  /** The frame is as high as the game, and the player scrolls it. */
  isFrameGrowing?: boolean;
  /** The games are live tables, which the player enters with the limits of his choice. */
  hasLimits?: boolean;
  /** Games for fun do not run inside the phone apps, and open in the browser. */
  isFunInBrowser?: boolean;
  /** The jackpot of the provider's own, which all his games take part in. */
  jackpot?: { system: 'egt' | 'fazi'; title: string };
}

/** By the provider's code. One whose games are like all others has no entry. */
export const gameProviders = {
  EGT: { isFunInBrowser: true, jackpot: { system: 'egt', title: 'AMUSNET JACKPOT' } },
  FAZI: { jackpot: { system: 'fazi', title: 'FAZI JACKPOT' } },
  VIVO_GAMES: { hasLimits: true },
  LIW: { drawing: { script: 'liw', elementId: 'magicwin_container' } },
  GLOBAL_BET: { drawing: { script: 'globalbet', elementId: 'globalbet' } },
  NS7: { isFrameGrowing: true },
  ELBET: { isFrameGrowing: true },
} as const satisfies Record<string, GameProvider>;

const byCode = new Map<string, GameProvider>(Object.entries(gameProviders));
const ordinary: GameProvider = {};

/** What is special about the provider of this game. */
export const providerOf = ({ provider }: Pick<CasinoGame, 'provider'>): GameProvider =>
  byCode.get(provider) ?? ordinary;
