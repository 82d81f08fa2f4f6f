import { LobbyInfoMap } from '../../platform/casino/lobby-info';
import { ToolbarItem } from '../../platform/start-up/toolbar-item';

export interface SlotOffer {
  /** Undefined until they have come. A tap on the slot of a lobby waits for them. */
  lobbies: LobbyInfoMap | undefined;
  tournamentIds: string[];
  isIosApplication: boolean;
}

/** Whether this client can show what the slot leads to. */
export function displaySlot({ type, params }: ToolbarItem, offer: SlotOffer): boolean {
  switch (type) {
    case 'LOBBY':
      return offer.lobbies?.has(params?.LOBBY_CODE ?? '') ?? true;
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
