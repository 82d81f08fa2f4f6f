import type { Localised } from '../server/localised.ts';
import { competitions } from './competitions.ts';

/** Leagues that the operator has grouped under a promo tag. They also stay in their usual groups. */
interface PromoGroup {
  id: number;
  tag: string;
  name: Localised;
  flag: string;
  leagues: Set<number>;
}

const leagues = (...names: [sport: string, name: string][]): Set<number> =>
  new Set(
    names.map(
      ([sport, name]) =>
        competitions.find((league) => league.sport === sport && league.name['en'] === name)!.id,
    ),
  );

export const promoGroups: PromoGroup[] = [
  {
    id: 90_001,
    tag: 'DERBI',
    name: { sr: 'Domaći derbi', en: 'Derby at home' },
    flag: 'rs',
    leagues: leagues(['S', 'Superliga'], ['B', 'ABA League']),
  },
  {
    id: 90_002,
    tag: 'DERBI',
    name: { sr: 'Evropske noći', en: 'European nights' },
    flag: 'eu',
    leagues: leagues(['S', 'Champions League'], ['S', 'Premier League']),
  },
  {
    id: 90_003,
    tag: 'NBA',
    name: { sr: 'NBA', en: 'NBA' },
    flag: 'us',
    leagues: leagues(['B', 'NBA']),
  },
];
