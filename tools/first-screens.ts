import { getRouteTranslations } from '../app/platform/start-up/route-words.ts';

/** Compressed scripts, in units of 1,000 bytes, until the home page stands and until the first odds do. */
export const scriptKilobytes = { home: 160, odds: 200 };

/** A screen with which a visit can begin. */
export interface Screen {
  name: string;
  device: 'phone' | 'desktop';
  /** Pattern for the paths that open it. */
  path: string;
  /** What the client loads on demand, by `import()` or `@defer`, before the first odd is drawn. */
  modules: string[];
}

/** The home page. It comes in the main file, which every visit loads. */
export const homeModules = [
  'app/main.ts',
  'app/shell/layouts/landing-layout.component.ts',
  'app/shell/coming-soon/coming-soon-page.component.ts',
];

/** The offer's word in a path, and so many segments after it. */
const offerPath = (segments: string): string =>
  `/(offer|${getRouteTranslations('sr')['offer']})(/[^/]+){${segments}}/?$`;

const screen = (name: string, device: Screen['device'], segments: string, pages: string[]) => ({
  name,
  device,
  path: offerPath(segments),
  modules: [
    'app/shell/layouts/offer-layout.component.ts',
    ...pages.map((page) => `app/prematch/pages/${page}.component.ts`),
  ],
});

const offerPage = 'offer-highlighted/offer-highlighted';
const sportPage = 'offer/offer';
const highlightsPage = 'highlights-page/highlights-page';
const matchPage = 'match-page/prematch-special-page';
const sportChips = 'sport-chips/sports-slide-filter';
const slider = 'matches-slider/matches-slider';

export const largestScreen: Screen = screen('sport or league', 'desktop', '2,6', [
  sportPage,
  'offer-tree/offer-tree-desk',
  'match-lists/offer-landing-desk',
]);

export const oddsScreens: Screen[] = [
  screen('offer', 'phone', '0', [
    offerPage,
    sportChips,
    slider,
    'offer-highlighted/top-leagues-container',
  ]),
  screen('offer', 'desktop', '0', [offerPage, 'offer-highlighted/desktop-highlights']),
  screen('highlights', 'phone', '1', [highlightsPage, 'highlights/highlights-matches-overview']),
  screen('highlights', 'desktop', '1', [
    highlightsPage,
    'highlights/highlights-matches-overview-desk',
  ]),
  screen('sport', 'phone', '2,4', [sportPage, sportChips, slider, 'offer-tree/league-group-tree']),
  screen('league', 'phone', '6', [sportPage, sportChips, 'league-offer/leagues-list-container']),
  largestScreen,
  screen('match', 'phone', '7,8', [matchPage]),
  screen('match', 'desktop', '7,8', [matchPage]),
];
