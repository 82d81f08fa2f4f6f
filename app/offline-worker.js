// Keeps the client's own files, so that an open page can go on with its version while a newer one is
// published, and shows a page of its own to a visitor without a connection. Answers of the operator
// (accounts, money, odds) are never stored: when one is lost, the page must know that.
const operatorFolders = ['ovix', 'control'];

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
  const opensPage = event.request.mode === 'navigate';
  if (own && opensPage) event.respondWith(fetch(event.request).catch(noConnectionPage));
  if (!own || opensPage) event.stopImmediatePropagation();
});

/**
 * Without a connection the client cannot start, whether its files are stored or not. So this page needs no file.
 */
function noConnectionPage() {
  const html = `<!doctype html>
    <html lang="sr">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, initial-scale=1" />
      <meta name="theme-color" content="#0c3a00" />
      <title>SorvanQwel</title>
      <style>
        :root { --brand: #0c3a00; }
        body { display: grid; place-content: center; min-height: 100vh; margin: 0; background: var(--brand); color: #ffffff; font: 16px / 24px system-ui, sans-serif; text-align: center; }
        main { padding: 24px; }
        p { margin: 8px 0 0; }
        [lang='sr'] main[lang='en'], [lang='en'] main[lang='sr'] { display: none; }
      </style>
      <main lang="sr">
        <b>Servis trenutno nije dostupan</b>
        <p>Proverite internet vezu. Stranica se otvara sama čim se veza vrati.</p>
      </main>
      <main lang="en">
        <b>The service is not available</b>
        <p>Please check your connection. The page opens by itself as soon as it is back.</p>
      </main>
      <script>(${openWhenConnected})()</script>
    </html>`;
  const headers = {
    'Content-Type': 'text/html; charset=utf-8',
    'Content-Security-Policy':
      "default-src 'none'; connect-src 'self'; style-src 'unsafe-inline'; script-src 'unsafe-inline'",
  };
  return new Response(html, { status: 503, headers });
}

/** Runs in the page above. */
function openWhenConnected() {
  let chosen = null;
  try {
    chosen = localStorage.getItem('lang');
  } catch {
    // This browser stores nothing.
  }
  const wanted = [chosen, location.pathname.split('/')[1]];
  document.documentElement.lang = wanted.find((code) => code === 'sr' || code === 'en') ?? 'sr';
  const open = async () => {
    const answer = await fetch('/', { cache: 'no-store' }).catch(() => undefined);
    if (answer?.ok) location.reload();
  };
  setInterval(open, 2000);
  addEventListener('online', open);
}

importScripts('ngsw-worker.js');
