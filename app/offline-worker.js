// Keeps the client's own files, so that an open page can go on with its version while a newer one is
// published, and shows a page of its own to a visitor without a connection. Answers of the operator
// (accounts, money, odds) are never stored: when one is lost, the page must know that.
import languages from '../assets/languages.json' with { type: 'json' };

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
  const texts = Object.entries(languages).map(
    ([code, { noConnection }]) =>
      `<main lang="${code}" hidden><b>${noConnection.title}</b><p>${noConnection.patience}</p></main>`,
  );
  const html = `<!doctype html>
    <html>
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, initial-scale=1" />
      <meta name="theme-color" content="#0c3a00" />
      <title>SorvanQwel</title>
      <style>
        :root { --brand: #0c3a00; }
        body { display: grid; place-content: center; min-height: 100vh; margin: 0; background: var(--brand); color: #ffffff; font: 16px / 24px system-ui, sans-serif; text-align: center; }
        main { padding: 24px; }
        p { margin: 8px 0 0; }
      </style>
      ${texts.join('')}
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
  const texts = [...document.querySelectorAll('main')];
  const find = (code) => texts.find(({ lang }) => lang === code);
  const text = find(chosen) ?? find(location.pathname.split('/')[1]) ?? texts[0];
  text.hidden = false;
  document.documentElement.lang = text.lang;
  const open = async () => {
    const answer = await fetch('/', { cache: 'no-store' }).catch(() => undefined);
    if (answer?.ok) location.reload();
  };
  setInterval(open, 2000);
  addEventListener('online', open);
}

importScripts('ngsw-worker.js');
