// Loads all scripts of a first screen at once. The build lists them in the page, by path and window.
import { firstLook } from './first-look.js';
import { findFirstPath, findScreens } from './first-screen.js';

const asked = new Set();

function preload(path) {
  for (const { content } of findScreens(path)) {
    for (const href of content.split(' ').filter((name) => name && !asked.has(name))) {
      asked.add(href);
      const link = document.createElement('link');
      document.head.append(
        Object.assign(link, { rel: 'modulepreload', fetchPriority: 'low', href }),
      );
    }
  }
}

// The client announces later addresses.
addEventListener('screen-ahead', ({ detail }) => preload(detail));

// The scripts for the first address load together with the main file, but after the banner, which would wait
// behind them. The client announces this address too, in case the banner is late.
firstLook.then(() => preload(findFirstPath()));
