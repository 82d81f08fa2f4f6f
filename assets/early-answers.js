// Asks the operator for texts and names while the scripts load. The client takes the answers when it stands:
// see early-answers.ts. They are the same for every player, so these requests name none. An address that the
// client does not use, because the operator's configuration says otherwise, costs one small request.
(() => {
  const isDesktop = matchMedia('(width >= 64em)').matches;
  let language = 'sr';
  try {
    if (localStorage.getItem('lang') === 'en') language = 'en';
  } catch {
    // This browser stores nothing.
  }
  const tiles = `landing-tiles.json?viewType=${isDesktop ? 'DESKTOP' : 'MOBILE'}`;
  const sports = `offer/categories/sports?annex=WEB&language=${language}`;
  const [, , page] = location.pathname.split('/');
  const names = [
    `translations/${language}.json`,
    'sports.json',
    'offer/definitions',
    'offer/pages?kind=mob',
    `images.json?kind=${isDesktop ? 'D' : 'M'}`,
    ...(!page || page === 'pocetna' || page === 'home' ? [tiles] : []),
    ...(page === 'ponuda' || page === 'offer' ? [sports] : []),
  ];
  const ask = (name) => {
    const url = new URL(`ovix/${name}`, document.baseURI).href;
    const answer = fetch(url, { headers: { 'Accept-Language': language } });
    // The client asks again for a lost answer.
    answer.catch(() => undefined);
    return [`${language} ${url}`, answer];
  };
  window.earlyAnswers = new Map(names.map(ask));
})();
