const startScreens = ['HOME', 'REGISTRATION', 'LOGIN', 'ACCOUNT_ACTIVATION'];

/** These screens belong to no section: players go on from them to the start page of their choice. */
export const isStartScreen = ({ origin }: { origin?: string }): boolean =>
  startScreens.includes(origin ?? '');
