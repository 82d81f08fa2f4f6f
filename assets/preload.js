// Loads all scripts of a first screen at once. The build lists them in the page, by path and window.
(() => {
  const asked = new Set();

  function preload(path) {
    for (const { content, dataset, media } of document.querySelectorAll('meta[name="screen"]')) {
      if (!path.match(dataset.path) || !matchMedia(media).matches) continue;
      for (const href of content.split(' ').filter((name) => !asked.has(name))) {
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

  function firstPath() {
    try {
      // The start page mostly leads a player who is logged in on to the offer.
      if (location.pathname === '/' && localStorage.getItem('platform.session')) return '/offer';
    } catch {
      // This browser stores nothing, so nobody is logged in yet.
    }
    return location.pathname;
  }

  // The scripts for the first address load together with the main file. This takes a slow phone a twentieth of a
  // second, so it is a task of its own, after the loading picture and the requests for texts and names.
  setTimeout(() => preload(firstPath()));
})();
