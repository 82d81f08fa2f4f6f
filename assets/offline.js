// Adds the manifest and installs the offline worker some seconds after the start. They cannot wait until the
// client is idle, because live scores always keep it busy.
(() => {
  const settledMs = 10_000;
  // In the page, browsers would load the manifest and its icon before the first odds.
  const manifest = { rel: 'manifest', href: 'manifest.webmanifest' };
  setTimeout(
    () => document.head.append(Object.assign(document.createElement('link'), manifest)),
    settledMs,
  );
  if (!('serviceWorker' in navigator) || /firefox/i.test(navigator.userAgent)) return;
  // An app has all files on the phone, and the worker would keep them a second time.
  if (window.Capacitor) return;

  const rules = { createScriptURL: () => '/offline-worker.js' };
  const policy = window.trustedTypes?.createPolicy('offline-worker', rules) ?? rules;
  setTimeout(() => {
    navigator.serviceWorker.register(policy.createScriptURL('')).then(
      () => console.log('Service worker installed: ', navigator),
      (error) => console.log('Error: ', error),
    );
  }, settledMs);

  // The worker reports that a file of this version is missing, here and on the server, so the client
  // must be started again. A running client cancels the event and asks the player first.
  navigator.serviceWorker.addEventListener('message', ({ data }) => {
    if (data?.type !== 'UNRECOVERABLE_STATE') return;
    if (dispatchEvent(new Event('client-incomplete', { cancelable: true }))) location.reload();
  });
})();
