/** Makes `assets/preload.js` request all scripts of an address at once instead of one after the other. */
export function preloadScreen(address: string): void {
  const { pathname } = new URL(address, document.baseURI);
  dispatchEvent(new CustomEvent('screen-ahead', { detail: pathname }));
}
