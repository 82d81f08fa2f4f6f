const startScreens = ['HOME', 'REGISTRATION', 'LOGIN', 'ACCOUNT_ACTIVATION'];

/**
 * Home, login, registration and activation belong to no section. From them the player
 * goes on to his start page.
 */
export const isStartScreen = ({ origin }: { origin?: string }): boolean =>
  startScreens.includes(origin ?? '');
