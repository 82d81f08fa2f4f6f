/**
 * Whether this page belongs to a betting-shop terminal. There the client stands inside the window of the
 * terminal's own program (its host), under paths that begin with "kiosk" after the language.
 */
export const isTerminalPage: boolean = location.pathname.split('/').includes('kiosk');
