// Draws the screen of the address in grey shapes, in place of the loading picture. They lie where the client will
// draw its parts, and it removes them when its first page stands. A screen without shapes keeps the picture.
import { GlobalConfig } from '../app/platform/base/global-config.ts';
import { bannerPath } from '../app/platform/start-up/banner-image.ts';
import { shownBanners } from '../app/shared/banners/shown-banners.ts';
import { readConfiguration, readImages } from './early-answers.js';
import styles from './first-look.css';
import { device, findFirstPath, findScreens } from './first-screen.js';

/** The shapes of each screen from top to bottom, with the number of equal ones. */
const looks = {
  phone: {
    start: 'tile*9 hero',
    offer: 'areas banner sports filter title cards section line*6',
    highlights: 'areas banner title title captions match*7',
    sport: 'areas banner sports filter title cards line*8',
    league: 'areas banner sports filter league match*6',
    match: 'areas title board tabs market*6',
    live: 'areas live-sports sport match*8',
    'live match': 'areas title scores tracker tabs line*5',
  },
  // On all but the start page, filters, tree and ticket stand around them.
  desktop: {
    start: 'tile*3 hero tile*3',
    offer: 'banners title match*14',
    highlights: 'banners title match*14',
    'sport or league': 'banners title match*14',
    match: 'board tabs market*14',
    live: 'sport line*16',
    'live match': 'title scores tabs line*14',
  },
};

const element = (className, ...children) => {
  const part = Object.assign(document.createElement('div'), { className });
  part.append(...children);
  return part;
};

const drawShapes = (look) =>
  look.split(' ').flatMap((shape) => {
    const [name, count = 1] = shape.split('*');
    return Array.from({ length: count }, () => element(name));
  });

/** Light or dark, as theme.ts decides it. */
function isDark() {
  try {
    const isLight = JSON.parse(localStorage.getItem('platform.theme'));
    if (typeof isLight === 'boolean') return !isLight;
  } catch {
    // This browser stores nothing.
  }
  return matchMedia('(prefers-color-scheme: dark)').matches;
}

/** The banner is the largest part of the start page, and need not wait for the client. */
async function drawBanner(place) {
  const [configuration, images] = await Promise.all([readConfiguration(), readImages()]);
  Object.assign(GlobalConfig, configuration);
  const [banner] = shownBanners(images.landingPage);
  if (!banner) return;
  const src = `ovix/${bannerPath(banner.iImage)}`;
  place.append(Object.assign(new Image(), { fetchPriority: 'high', alt: '', src }));
}

/** The menu button. Browsers and their tools count a page as begun when it shows text or a picture, not a colour. */
function drawMenuIcon() {
  const svg = (name, attributes) => {
    const part = document.createElementNS('http://www.w3.org/2000/svg', name);
    for (const [key, value] of Object.entries(attributes)) part.setAttribute(key, value);
    return part;
  };
  const icon = svg('svg', { width: 18, height: 16, stroke: '#ffffff', 'stroke-width': 2 });
  icon.append(svg('path', { d: 'M0 1h18M0 8h18M0 15h18' }));
  return icon;
}

function draw(name) {
  const shapes = drawShapes(looks[device][name]);
  const isStart = name === 'start';
  const list = element(isStart ? 'start' : 'list', ...shapes);
  const hasColumns = device === 'desktop' && !isStart;
  const around = ['choices', 'ticket', 'tree'].map((column) => element(column));
  const page = hasColumns ? element('columns', ...around, list) : list;

  const wrap = document.querySelector('.splash-loading-wrap');
  wrap.classList.add('first-look', isDark() ? 'dark' : 'light');
  wrap.dataset.look = name;
  const header = document.createElement('header');
  // Not a picture of the styles: with those, the browser tells the whole address, which may hold a session.
  const logo = Object.assign(new Image(), { alt: '', src: 'ovix/img/logo/mobileDevice-on-dark.svg' });
  header.append(drawMenuIcon(), logo);
  wrap.replaceChildren(header, page);
  const { content: nonce } = document.querySelector('meta[name="csp-nonce"]');
  wrap.before(Object.assign(document.createElement('style'), { nonce, textContent: styles }));
  // Without it, the grey place stays.
  if (isStart) drawBanner(wrap.querySelector('.hero')).catch(() => undefined);
}

const [screen] = findScreens(findFirstPath());
if (screen) draw(screen.dataset.look);
