/**
 * Whether this page belongs to a betting-shop terminal. There the client stands inside the window of the
 * terminal's own program (its host), and "kiosk" is one of the parts of its path.
 */
export const isTerminalPage: boolean = location.pathname.split('/').includes('kiosk');
