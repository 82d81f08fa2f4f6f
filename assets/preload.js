// Loads all scripts of a first screen at once. The build lists them in the page, by path and window.
(() => {
  const asked = new Set();

  function preload(path) {
    for (const { content, dataset, media } of document.querySelectorAll('meta[name="screen"]')) {
      if (!path.match(dataset.path) || !matchMedia(media).matches) continue;
      for (const href of content.split(' ').filter((name) => !asked.has(name))) {
        asked.add(href);
        const link = Object.assign(document.createElement('link'), { rel: 'modulepreload', href });
        document.head.append(link);
      }
    }
  }

  // The scripts for the first address load together with the main file. The client announces later addresses.
  preload(location.pathname);
  addEventListener('screen-ahead', ({ detail }) => preload(detail));
  // A logged-in player mostly goes on from the home page to the offer.
  try {
    if (location.pathname === '/' && localStorage.getItem('platform.session')) preload('/offer');
  } catch {
    // This browser stores nothing, so nobody is logged in yet.
  }
})();
