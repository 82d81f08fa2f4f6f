// What the player sees before the client stands: the loading picture, which the client removes, or that it
// cannot start. Nothing here needs the client's own files, because they can be lost.
import languages from './languages.json' with { type: 'json' };

(() => {
  const box = 48;
  const radius = 20;
  const dots = 9;
  const cycle = 1200;
  const svg = 'http://www.w3.org/2000/svg';

  const element = (name, properties) => Object.assign(document.createElement(name), properties);
  const nonce = document.querySelector('meta[name="csp-nonce"]')?.content ?? '';
  const styleElement = (textContent) => element('style', { nonce, textContent });

  // What the client draws under the picture is hidden, so that the browser paints it only once, when it is complete.
  const style = styleElement(`
    .splash-loading-wrap, .start-failure { --brand: #0c3a00; --highlight: #a4ed5d; position: fixed; inset: 0; z-index: 10000; display: grid; place-items: center; }
    .splash-loading-wrap:not(.first-look), .start-failure { background: var(--brand); }
    .splash-loading-wrap circle { transform-box: fill-box; transform-origin: center; animation: splash-dot ${cycle}ms ease-in-out infinite; }
    .splash-loading-wrap ~ tq-root { visibility: hidden; }
    @keyframes splash-dot { 0%, 80%, 100% { transform: scale(0.35); opacity: 0.35; } 40% { transform: scale(1); opacity: 1; } }
    .start-failure { place-content: center; gap: 8px; padding: 24px; color: #ffffff; font: 16px / 24px SorvanSans, system-ui, sans-serif; text-align: center; }
    body:has(> .start-failure) > tq-root { display: none; }
    .start-failure p { margin: 0 0 16px; }
    .start-failure button { height: 48px; padding: 0 24px; border: 0; border-radius: 8px; background: var(--highlight); color: var(--brand); font: inherit; font-weight: 600; outline-color: #ffffff; cursor: pointer; }`);

  const wrap = element('div', { className: 'splash-loading-wrap' });
  wrap.setAttribute('aria-hidden', 'true');
  document.body.append(style, wrap);

  function drawPicture() {
    const picture = document.createElementNS(svg, 'svg');
    picture.setAttribute('viewBox', `0 0 ${box} ${box}`);
    picture.setAttribute('width', box);
    picture.setAttribute('height', box);
    picture.setAttribute('fill', '#ffffff');
    for (let dot = 0; dot < dots; dot++) {
      const angle = (dot * 40 * Math.PI) / 180;
      const circle = document.createElementNS(svg, 'circle');
      circle.setAttribute('cx', (box / 2 + radius * Math.cos(angle)).toFixed(3));
      circle.setAttribute('cy', (box / 2 + radius * Math.sin(angle)).toFixed(3));
      circle.setAttribute('r', 4);
      circle.style.animationDelay = `-${Math.round(((8 - dot) * cycle) / dots)}ms`;
      picture.append(circle);
    }
    wrap.append(picture);
  }

  // Most screens are drawn in grey instead: first-look.js, which the build joins with this script, has marked them by
  // then.
  setTimeout(() => {
    if (!wrap.matches('.first-look')) drawPicture();
  });

  /** The language that was chosen in this browser, else that of the address, else the first in our list. */
  function findLanguage() {
    let chosen = null;
    try {
      chosen = localStorage.getItem('lang');
    } catch {
      // This browser stores nothing.
    }
    const wanted = [chosen, location.pathname.split('/')[1]];
    return wanted.find((code) => Object.hasOwn(languages, code)) ?? Object.keys(languages)[0];
  }

  const lang = findLanguage();
  document.documentElement.lang = lang;

  function showFailure() {
    if (document.querySelector('.start-failure')) return;
    wrap.remove();
    const { title, advice, retry } = languages[lang].noConnection;
    const button = element('button', { textContent: retry, onclick: () => location.reload() });
    const page = element('main', { className: 'start-failure', lang });
    page.append(
      element('b', { textContent: title }),
      element('p', { textContent: advice }),
      button,
    );
    document.body.append(page);
    button.focus();
    addEventListener('online', () => location.reload());
  }

  // The client reports that it cannot start or open its first page.
  addEventListener('start-failed', showFailure);

  const pauseMs = 1000;
  const mostTries = 8;

  async function loadAgain(load, tries = 1) {
    await new Promise((resolve) => setTimeout(resolve, pauseMs));
    try {
      await load();
    } catch (error) {
      if (tries < mostTries) return loadAgain(load, tries + 1);
      showFailure();
      throw error;
    }
  }

  /** The styles take the place of the lost ones, because their order decides which rule wins. */
  async function loadStyles(link) {
    const answer = await fetch(link.href);
    if (!answer.ok) throw new Error(`No styles: ${answer.status}`);
    link.replaceWith(styleElement(await answer.text()));
  }

  // The client's main script or its styles can be lost on a bad line. During a release, some servers also have
  // only those of another version.
  addEventListener(
    'error',
    ({ target }) => {
      // The address stays the same. The other scripts import the main script by it, and under a second address
      // the client would start twice.
      if (target.matches?.('script[src^="main"]')) loadAgain(() => import(target.src));
      if (!target.matches?.('link[href^="styles"]')) return;
      // The client removes the first picture when it starts. This one hides it until it has its styles.
      const cover = wrap.cloneNode(true);
      document.body.append(cover);
      loadAgain(() => loadStyles(target)).then(() => cover.remove());
    },
    { capture: true },
  );
})();
