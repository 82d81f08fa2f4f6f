import type { Localised } from '../server/localised.ts';

/** Latitude and longitude. */
export type Position = [latitude: number, longitude: number];

export const cityPositions: Record<string, Position> = {
  Beograd: [44.806, 20.472],
  Čačak: [43.8866, 20.3497],
  Kragujevac: [44.0128, 20.9114],
  Kraljevo: [43.7208, 20.6896],
  Leskovac: [42.9963, 21.9461],
  Niš: [43.3209, 21.8958],
  'Novi Sad': [45.2551, 19.8352],
  Pančevo: [44.8725, 20.6503],
  Subotica: [46.1005, 19.6651],
  Šabac: [44.7503, 19.6923],
  Užice: [43.8556, 19.8425],
  Zrenjanin: [45.3816, 20.3861],
  Žabalj: [45.3722, 20.0639],
};

/** Names that are different outside the country. */
export const cityNames: Record<string, Localised> = { Beograd: { sr: 'Beograd', en: 'Belgrade' } };

const kmPerDegree = 111.2;
/** Each place turns by this angle from the one before, so they never stand in a row. */
const goldenAngle = Math.PI * (3 - Math.sqrt(5));

/** Near enough for distances within a country. */
export function kmBetween([latitude, longitude]: Position, other: Position): number {
  const shrink = Math.cos((latitude * Math.PI) / 180);
  return kmPerDegree * Math.hypot(other[0] - latitude, (other[1] - longitude) * shrink);
}

/** Spreads places evenly around a city's centre, the first one nearest to it. */
export function placeInCity([latitude, longitude]: Position, index: number): Position {
  const km = 0.9 * Math.sqrt(index + 0.4);
  // Otherwise, the places of all cities would lie alike.
  const angle = index * goldenAngle + longitude * 10;
  const shrink = Math.cos((latitude * Math.PI) / 180);
  return [
    round(latitude + (km * Math.sin(angle)) / kmPerDegree),
    round(longitude + (km * Math.cos(angle)) / kmPerDegree / shrink),
  ];
}

/** About ten centimetres; more digits only make the answer longer. */
const round = (degrees: number): number => Math.round(degrees * 1e6) / 1e6;
