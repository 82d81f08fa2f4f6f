// Loads all scripts of a first screen at once. The build lists them in the page, by path and window.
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

// The scripts for the first address load together with the main file. This takes a slow phone a twentieth of a
// second, so it is a task of its own, after the loading picture and the requests for texts and names.
setTimeout(() => preload(findFirstPath()));
