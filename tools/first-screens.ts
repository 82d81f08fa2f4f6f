import { getRouteTranslations } from '../app/platform/start-up/route-words.ts';
import measured from './first-screens.json' with { type: 'json' };

/** Compressed scripts, in units of 1,000 bytes, until the home page stands and until the first odds do. */
export const scriptKilobytes = { home: 176, odds: 220 };

/**
 * What the client loads on demand, by `import()` or `@defer`, until a first screen stands. Written by
 * `npm run first-screens`, which looks on in a browser.
 */
const modulesOf: Record<string, string[]> = measured;

/** A screen with which a visit can begin. */
export interface Screen {
  name: string;
  device: 'phone' | 'desktop';
  /** Pattern for the paths that open it. */
  path: string;
  modules: string[];
}

/** The home page. It comes in the main file, which every visit loads. */
export const homeModules = modulesOf['home page'];

/** A screen of the offer, by the number of segments that follow the offer's word in its path. */
const screen = (name: string, device: Screen['device'], segments: string): Screen => ({
  name,
  device,
  path: `/(offer|${getRouteTranslations('sr')['offer']})(/[^/]+){${segments}}/?$`,
  modules: modulesOf[`${name}, ${device}`],
});

export const largestScreen = screen('sport or league', 'desktop', '2,6');

export const oddsScreens = [
  screen('offer', 'phone', '0'),
  screen('offer', 'desktop', '0'),
  screen('highlights', 'phone', '1'),
  screen('highlights', 'desktop', '1'),
  screen('sport', 'phone', '2,4'),
  screen('league', 'phone', '6'),
  largestScreen,
  screen('match', 'phone', '7,8'),
  screen('match', 'desktop', '7,8'),
];
