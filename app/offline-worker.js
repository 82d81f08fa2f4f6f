// Keeps the client's own files, so that a page goes on with its version while a newer one is
// published, and an offline visitor is told so. What the operator answers (accounts, money, odds)
// passes by: it is never stored, and a lost answer stays a lost answer for the one who waits.
const operatorFolders = ['ovix', 'restapi', 'face-rdc', 'control'];

addEventListener('install', (event) => {
  // Where the browser knows such routes, requests do not even wake this worker.
  event.addRoutes?.(
    operatorFolders.map((folder) => ({
      condition: { urlPattern: { pathname: `/${folder}/*` } },
      source: 'network',
    })),
  );
});

addEventListener('fetch', (event) => {
  const { origin, pathname } = new URL(event.request.url);
  const own = origin === location.origin && !operatorFolders.includes(pathname.split('/')[1]);
  if (!own) event.stopImmediatePropagation();
});

importScripts('ngsw-worker.js');
