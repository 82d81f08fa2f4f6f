/** A slot of the toolbar, or a tile in the side menu or on the landing page. */
export interface ToolbarItem {
  /** Where it leads. `docs/texts.md` lists the values. */
  type: string;
  /** Already translated. */
  caption: string;
  /** Text of a tile. */
  label?: string;
  /** Resource id of the icon. */
  iconId: string;
  /** Resource id of a tile's picture: on the phone a symbol, on the desktop the whole tile with its text. */
  imageId?: string;
  /** The page, for types that have none of their own. */
  url?: string;
  /** `docs/texts.md` says which type needs which. */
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

/** Path templates in the current language. "" means that this client has no such page. */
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
