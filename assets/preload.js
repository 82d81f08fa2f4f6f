// Sends for all scripts of a screen at once. The build lists them in the page, by path and window.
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

  // Those of the first address travel beside the main file; the client tells of later ones.
  preload(location.pathname);
  addEventListener('screen-ahead', ({ detail }) => preload(detail));
  // The home page leads a player on, most often to the offer.
  try {
    if (location.pathname === '/' && localStorage.getItem('platform.session')) preload('/offer');
  } catch {
    // A browser that stores nothing knows no player.
  }
})();
