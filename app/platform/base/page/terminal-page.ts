/**
 * Whether this page belongs to a betting-shop terminal. There the client stands inside the window of the
 * terminal's own program (its host), and its path begins with "kiosk", after the language.
 */
export const isTerminalPage: boolean = /^\/([a-z]{2}\/)?kiosk(\/|$)/.test(location.pathname);
