/**
 * Whether an address belongs to a betting-shop terminal. There the client stands inside the window of the
 * terminal's own program (its host), and its path goes on with "kiosk" after the language, if it names one. The client
 * may lie below a path of its own. A promotion of this name is no terminal.
 */
export const isTerminalPath = (path: string): boolean =>
  /^(\/(?![a-z]{2}\/)[^/]+)*(\/[a-z]{2})?\/kiosk/.test(path);

export const isTerminalPage: boolean = isTerminalPath(location.pathname);
