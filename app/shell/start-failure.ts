/** Makes `assets/splash.js` tell the player that the client could not start, and offer another try. */
export function showStartFailure(): void {
  dispatchEvent(new Event('start-failed'));
}
