/**
 * For the `sandbox` attribute of a frame with a page of another company. The page runs and may open windows, which
 * are as free as any other tab. But it cannot lead the client itself to another address, not even at a tap.
 */
export const frameRights = ['allow-scripts', 'allow-popups', 'allow-popups-to-escape-sandbox'];
