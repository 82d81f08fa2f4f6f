/*
 * Holds the table of lobbies, finds one by implementation or by code, and serves the list. The
 * finders and the route hand out copies with the name in the caller's language, so the table keeps
 * both languages. Removing a lobby hides it from the list only: the finders still return it.
 */
import type { LobbyImplementation, LobbyInfo } from '../../app/platform/casino/lobby-info.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import { text } from '../server/fields.ts';
import type { Operator } from '../operator.ts';

type LobbyData = Omit<LobbyInfo, 'name'> & { name: Localised };

/** In display order; the last lobby of an implementation is its default. */
const lobbies: LobbyData[] = [
  { code: 'SLOTS', implementationName: 'classic', name: { sr: 'Kazino', en: 'Casino' } },
  { code: 'LIVE_VIP', implementationName: 'live', name: { sr: 'VIP stolovi', en: 'VIP tables' } },
  { code: 'LIVE', implementationName: 'live', name: { sr: 'Kazino uživo', en: 'Live casino' } },
  { code: 'VIRTUAL', implementationName: 'virtual', name: { sr: 'Virtuelne igre', en: 'Virtual' } },
  { code: 'ALL_GAMES', implementationName: 'unified', name: { sr: 'Sve igre', en: 'All games' } },
];

/** The default lobby of an implementation. */
export function findLobby(implementation: LobbyImplementation, language: string): LobbyInfo {
  // Searched from the end, so "live" gives LIVE and not LIVE_VIP. Reordering the table can change
  // a default.
  const lobby = lobbies.findLast(({ implementationName }) => implementationName === implementation);
  if (!lobby) throw new Error(`No lobby "${implementation}"`);
  return { ...lobby, name: inLanguage(lobby.name, language) };
}

/**
 * Gives undefined for an unknown code, where `findLobby` throws, so callers choose their own
 * answer.
 */
export function findLobbyByCode(code: string, language: string): LobbyInfo | undefined {
  const lobby = lobbies.find((entry) => entry.code === code);
  return lobby && { ...lobby, name: inLanguage(lobby.name, language) };
}

export function lobbiesDomain({ api }: Operator): void {
  // Filled anew by each call of `lobbiesDomain`, so operators do not share removals.
  const removed = new Set<string>();

  /** The lobbies of the casino. */
  api.get('/ovix/lobbies.json', ({ language }): LobbyInfo[] =>
    lobbies
      .filter(({ code }) => !removed.has(code))
      .map((lobby) => ({ ...lobby, name: inLanguage(lobby.name, language) })),
  );

  api.control('lobby', 'remove', (body) => void removed.add(text(body, 'code')));
  api.control('lobby', 'restore', (body) => void removed.delete(text(body, 'code')));
}
