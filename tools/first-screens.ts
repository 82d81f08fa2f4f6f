import { languages } from '../app/platform/base/configuration/languages.ts';
import { getRouteTranslations } from '../app/platform/base/page/route-words.ts';
import measured from './first-screens.json' with { type: 'json' };

/**
 * How many KB (1,000 bytes) of compressed scripts may load until the home page is drawn, and
 * until the first odds are.
 */
export const scriptKilobytes = { home: 175, odds: 220 };

/**
 * The modules that the client loads on demand, by `import()` or `@defer`, until a first screen is drawn.
 * `npm run first-screens` finds them in a browser and writes the file.
 */
const modulesOf: Record<string, string[]> = measured;

/** A screen with which a visit can begin. */
export interface Screen {
  name: string;
  device: 'phone' | 'desktop';
  /** The pattern of the paths that open this screen. */
  path: string;
  modules: string[];
}

/** The words for a part of a path in all languages, as a pattern. */
const wordsFor = (key: string): string =>
  [...new Set(Object.keys(languages).map((code) => getRouteTranslations(code)[key]))].join('|');

/**
 * A screen of the offer or of the live offer. It is known by how many segments follow the word for this
 * area in its path.
 */
const screen = (
  name: string,
  device: Screen['device'],
  segments: string,
  area: 'offer' | 'live-offer' = 'offer',
): Screen => ({
  name,
  device,
  path: `/(${wordsFor(area)})(/[^/]+){${segments}}/?$`,
  // A screen is not in the list before `npm run first-screens` has measured it.
  modules: modulesOf[`${name}, ${device}`] ?? [],
});

export const liveScreens = [
  screen('live', 'phone', '0,2', 'live-offer'),
  screen('live', 'desktop', '0,2', 'live-offer'),
  screen('live match', 'phone', '5', 'live-offer'),
  screen('live match', 'desktop', '5', 'live-offer'),
];

/** The start page, at its own address and at that without a path. */
export const startScreens = (['phone', 'desktop'] as const).map((device): Screen => ({
  name: 'start',
  device,
  path: `^/(\\w\\w/?)?(${wordsFor('home')})?/?$`,
  modules: modulesOf[`start, ${device}`] ?? [],
}));

export const oddsScreens = [
  screen('offer', 'phone', '0'),
  screen('offer', 'desktop', '0'),
  screen('highlights', 'phone', '1'),
  screen('highlights', 'desktop', '1'),
  screen('sport', 'phone', '2,4'),
  screen('league', 'phone', '6'),
  screen('sport or league', 'desktop', '2,6'),
  screen('match', 'phone', '7,8'),
  screen('match', 'desktop', '7,8'),
  ...liveScreens,
];

/** Screens that the page draws in grey as well. Their scripts load as those of any other page. */
export const furtherScreens = (['phone', 'desktop'] as const).flatMap((device) => [
  { name: 'results', device, path: `/(${wordsFor('results')})/?$` },
  { name: 'lobby', device, path: '/lobby-(classic|unified)/?$' },
  { name: 'large lobby', device, path: '/lobby-(live|virtual)/?$' },
]);

export const firstScreens = [...startScreens, ...oddsScreens];
