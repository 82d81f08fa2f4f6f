import { LobbyInfoMap } from '../../platform/casino/lobby-info';
import { ToolbarItem } from '../../platform/start-up/toolbar-item';

export interface SlotOffer {
  lobbies: LobbyInfoMap;
  tournamentIds: string[];
  isIosApplication: boolean;
}

/** Whether this client can show what the slot leads to. */
export function displaySlot({ type, params }: ToolbarItem, offer: SlotOffer): boolean {
  switch (type) {
    case 'LOBBY':
      return offer.lobbies.has(params?.LOBBY_CODE ?? '');
    case 'GAME':
      return !offer.isIosApplication;
    case 'TOURNAMENTS':
      return offer.tournamentIds.length > 0;
    case 'TOURNAMENT':
      return offer.tournamentIds.includes(String(params?.TOURNAMENT_ID));
    default:
      return true;
  }
}
