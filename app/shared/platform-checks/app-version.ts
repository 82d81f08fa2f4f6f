/** The client's own version; stores and configuration name theirs in the same form. */
export const AppVersion = '20.26.4';
