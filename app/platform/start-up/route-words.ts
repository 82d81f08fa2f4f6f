/** Words in paths, by key. A key that is not listed is used as it is. */
const translated: Record<string, Record<string, string>> = {
  sr: {
    home: 'pocetna',
    login: 'prijava',
    registration: 'registracija',
    offer: 'ponuda',
    'live-offer': 'uzivo',
    ticket: 'tiket',
    results: 'rezultati',
    tournaments: 'turniri',
    tournament: 'turnir',
    'bet-places': 'uplatna-mesta',
    'game-description': 'opis-igara',
    'promo-page': 'promocije',
    help: 'pomoc',
    contact: 'kontakt',
    career: 'karijera',
    'about-us': 'o-nama',
    'way-of-payin': 'nacin-uplate',
    'video-tutorials': 'video-uputstva',
    'responsible-betting': 'odgovorno-kladjenje',
    'registration-general-conditions': 'opsti-uslovi',
    'game-rules': 'pravila-igre',
    'cookies-policy': 'politika-kolacica',
    'restricted-access': 'zabranjen-pristup',
    jackpot: 'dzekpot',
  },
};

/** Keys with a different word in all languages. */
const common: Record<string, string> = { 'external-link': 'info' };

const keys = Object.keys(translated['sr']);
const english = { ...Object.fromEntries(keys.map((key) => [key, key])), ...common };

/** Key → word in the path. An unknown language gets the English words. */
export function getRouteTranslations(language: string): Record<string, string> {
  return { ...english, ...translated[language] };
}

/** Keys also come in the form "wayOfPayin"; the words of paths have the form "way-of-payin". */
export function toKeyWord(key: string): string {
  return key
    .split(/(?=[A-Z])/)
    .join('-')
    .toLowerCase();
}

/** The key of a word in a path. A word without a key is its own. */
export function routeKeyOf(word: string, language: string): string {
  const words = Object.entries(getRouteTranslations(language));
  return words.find(([, translation]) => translation === word)?.[0] ?? word;
}

/**
 * Translates a path that begins with a language into another language. Some pages of the operator have a
 * name for each language, such as "invite-sr" and "invite-en".
 */
export function translatePath(path: string, language: string): string {
  const [origin, ...segments] = path.split('/');
  if (origin === language) return path;
  const ours = getRouteTranslations(language);
  const isContent = segments[0] === ours['external-link'] || segments[0] === 'promo';
  const words = segments.map((segment) => {
    const key = routeKeyOf(segment, origin);
    if (Object.hasOwn(ours, key)) return ours[key];
    return isContent && key.endsWith(`-${origin}`) ? key.slice(0, -origin.length) + language : key;
  });
  return [language, ...words].join('/');
}
