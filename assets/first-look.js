// Draws the screen of the address in grey shapes, in place of the loading picture. They lie where the client will
// draw its parts, and it removes them when its first page stands. A screen without shapes keeps the picture.
import { GlobalConfig } from '../app/platform/base/configuration/global-config.ts';
import { bannerPath } from '../app/platform/content/banner-image.ts';
import { findStories } from '../app/platform/start-up/stories.ts';
import { shownBanners } from '../app/shared/banners/shown-banners.ts';
import { operatorAddress, readConfiguration, readImages } from './early-answers.js';
import greyMarkets from '../app/styles/grey-markets.css';
import styles from './first-look.css';
import { device, findFirstPath, findScreens } from './first-screen.js';

/** The shapes of each screen from top to bottom, with the number of equal ones. Those of rows reach to the lower edge. */
const looks = {
  phone: {
    start: 'tile*9 hero',
    offer: 'areas banners sports filter title cards section names',
    highlights: 'areas banners title pages captions rows',
    sport: 'areas banners sports filter title cards names',
    league: 'areas banners sports filter league captions rows',
    match: 'areas title board tabs grey-markets',
    live: 'areas banners live-sports sport rows',
    'live match': 'areas title scores tracker tabs grey-markets',
    results: 'areas title tabs filter results',
    lobby: 'areas lobby-banner chips title tiles*2 title tiles title tiles',
    'large lobby': 'areas lobby-banner chips title tiles title tiles',
  },
  // On all but the start page and the lobby, filters, tree and ticket stand around them.
  desktop: {
    start: 'tile*3 hero tile*3',
    offer: 'banners title captions matches',
    highlights: 'banners title captions matches',
    'sport or league': 'banners league matches',
    match: 'board tabs grey-markets',
    live: 'sport matches',
    'live match': 'title scores tabs grey-markets',
    results: 'tabs filter captions results',
    lobby: 'lobby-banner chips line*2 title tiles title tiles title tiles',
    'large lobby': 'lobby-banner chips title tiles title tiles title tiles',
  },
};

/** Until a decoded picture is on the screen, also on a slow phone. */
const paintMs = 50;

const isTablet = device === 'phone' && matchMedia('(width >= 43.75em)').matches;

/** The operator's sets of pictures in these strips, and how many of them the client shows at once. */
const strips = {
  hero: { set: 'landingPage', count: isTablet ? 3 : 1 },
  banners: { set: 'home', count: device === 'desktop' ? 4 : isTablet ? 2 : 1 },
};

const element = (className, ...children) => {
  const part = Object.assign(document.createElement('div'), { className });
  part.append(...children);
  return part;
};

const drawShapes = (look) =>
  look.split(' ').flatMap((shape) => {
    const [name, count = 1] = shape.split('*');
    const slides = () => (name in strips ? [1, 2, 3, 4].map(() => element('banner')) : []);
    return Array.from({ length: count }, () => element(name, ...slides()));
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

const pause = (ms) => new Promise((resolve) => setTimeout(resolve, ms));

/** The banners are the largest part of the page, and need not wait for the client. Ends when they are shown. */
async function drawBanners(strip, { set, count }, storiesOf) {
  const [configuration, images] = await Promise.all([readConfiguration(), readImages()]);
  Object.assign(GlobalConfig, configuration);
  if (set === 'home' && findStories(storiesOf)) return;
  const pictures = shownBanners(images[set])
    .slice(0, count)
    .map(({ iImage }) => {
      const src = `${operatorAddress}/${bannerPath(iImage)}`;
      return Object.assign(new Image(), { fetchPriority: 'high', alt: '', src });
    });
  for (const [place, picture] of pictures.entries()) strip.children[place].append(picture);
  await Promise.all(pictures.map((picture) => picture.decode()));
  await pause(paintMs);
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

async function draw(name) {
  const shapes = drawShapes(looks[device][name]);
  const isWide = name === 'start' || name.endsWith('lobby');
  const list = element(isWide ? name : 'list', ...shapes);
  const hasColumns = device === 'desktop' && !isWide;
  const around = ['choices', 'ticket', 'tree'].map((column) => element(column));
  const page = hasColumns ? element('columns', ...around, list) : list;

  wrap.classList.add(device, isDark() ? 'dark' : 'light');
  wrap.dataset.look = name;
  const header = document.createElement('header');
  // Not a picture of the styles: with those, the browser tells the whole address, which may hold a session.
  const logo = Object.assign(new Image(), {
    alt: '',
    src: `${operatorAddress}/img/logo/mobileDevice-on-dark.svg`,
  });
  header.append(drawMenuIcon(), logo);
  wrap.replaceChildren(header, page);
  const { content: nonce } = document.querySelector('meta[name="csp-nonce"]');
  wrap.before(Object.assign(document.createElement('style'), { nonce, textContent: styles + greyMarkets }));
  for (const [strip, pictures] of Object.entries(strips)) {
    const place = wrap.querySelector(`.${strip}`);
    // Without them, the grey places stay.
    if (place) await drawBanners(place, pictures, name === 'live' ? 'LIVE' : 'OFFER').catch(() => undefined);
  }
}

const wrap = document.querySelector('.splash-loading-wrap');
const [screen] = findScreens(findFirstPath());
wrap.classList.toggle('first-look', Boolean(screen));

/**
 * Ends when the screen is drawn with its banners. Drawing is a task of its own, after the requests for texts and
 * names, because together they would hold up a slow phone for a tenth of a second.
 */
export const firstLook = pause().then(() => screen && draw(screen.dataset.look));
