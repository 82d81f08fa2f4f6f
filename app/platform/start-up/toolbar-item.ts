/** A slot of the toolbar, a tile of the side menu or of the landing page. */
export interface ToolbarItem {
  type: string;
  /** In the player's language. */
  caption: string;
  /** Text of a tile. */
  label?: string;
  /** Resource id of the icon. */
  iconId: string;
  /** Resource id of a tile's picture. */
  imageId?: string;
  url?: string;
  params: ToolbarParams | null;
}

export interface ToolbarParams {
  LOBBY_CODE?: string;
  TOURNAMENT_ID?: string;
  /** Address of a page of the content site. */
  PROMO_URL?: string;
  GAME_ID?: string;
  GAME_NAME?: string;
  GAME_PROVIDER?: string;
}

export interface LobbyRouteMap {
  classic: string;
  live: string;
  unified: string;
  virtual: string;
  virtualSoon: string;
  home: string;
  default: string;
}

/** Path templates in the current language; "" stands for a page that this client does not have. */
export interface ToolbarRouteMap {
  sport: string;
  league: string;
  lobby: LobbyRouteMap;
  poker: string;
  prematchBetting: string;
  liveBetting: string;
  results: string;
  prematchTopBetting: string;
  prematchUpcomingBetting: string;
  prematchBonusBetting: string;
  ticketStatus: string;
  lobbyGame: string;
  tournaments: string;
  tournament: string;
  comingSoon: string;
  oddin: string;
  promo: string;
}

/** Where a chosen slot leads; "external" routes are addresses outside the client. */
export interface ToolbarNavigationEvent {
  type: 'forward' | 'internal' | 'external';
  route: string;
  state?: { lobbyCode?: string; lobbyImplementation?: string };
}
