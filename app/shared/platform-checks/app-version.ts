/** The version of this client. App stores and configuration write theirs in the same form. */
export const AppVersion = '20.26.4';
