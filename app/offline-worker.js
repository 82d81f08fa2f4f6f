// Keeps the client's own files, so that an open page can go on with its version while a newer one is
// published, and an offline visitor sees a message instead of the browser's error. Answers of the
// operator (accounts, money, odds) are never stored: when one is lost, the page must know that.
const operatorFolders = ['ovix', 'restapi', 'face-rdc', 'control'];

addEventListener('install', (event) => {
  // In browsers that know such routes, requests to the operator do not even start this worker.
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
