// Installs the offline worker when the first visit has long settled: a live client is never idle.
(() => {
  const settledMs = 10_000;
  if (!('serviceWorker' in navigator) || /firefox/i.test(navigator.userAgent)) return;

  const rules = { createScriptURL: () => '/offline-worker.js' };
  const policy = window.trustedTypes?.createPolicy('offline-worker', rules) ?? rules;
  setTimeout(() => {
    navigator.serviceWorker.register(policy.createScriptURL('')).then(
      () => console.log('Service worker installed: ', navigator),
      (error) => console.log('Error: ', error),
    );
  }, settledMs);

  // A file of this version is lost for good, here and on the server: only a new start helps. A client
  // that runs prevents it and asks its player first.
  navigator.serviceWorker.addEventListener('message', ({ data }) => {
    if (data?.type !== 'UNRECOVERABLE_STATE') return;
    if (dispatchEvent(new Event('client-incomplete', { cancelable: true }))) location.reload();
  });
})();
