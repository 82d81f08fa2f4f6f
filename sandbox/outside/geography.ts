import type { Localised } from '../server/localised.ts';

/** Curves have this many pieces between two given positions. */
const stepsBetween = 8;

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

export const motorways: [city: string, city: string][] = [
  ['Subotica', 'Novi Sad'],
  ['Novi Sad', 'Beograd'],
  ['Beograd', 'Kragujevac'],
  ['Kragujevac', 'Niš'],
  ['Niš', 'Leskovac'],
  ['Beograd', 'Čačak'],
  ['Beograd', 'Šabac'],
];

export const countryRoads: [city: string, city: string][] = [
  ['Novi Sad', 'Žabalj'],
  ['Žabalj', 'Zrenjanin'],
  ['Zrenjanin', 'Pančevo'],
  ['Pančevo', 'Beograd'],
  ['Šabac', 'Novi Sad'],
  ['Čačak', 'Užice'],
  ['Čačak', 'Kraljevo'],
  ['Kraljevo', 'Kragujevac'],
];

export interface River {
  name: Localised;
  widthKm: number;
  course: Position[];
}

export const rivers: River[] = [
  river(
    'Dunav|Danube',
    0.55,
    '48.2 16.4, 48.14 17.1, 47.75 18.13, 47.8 18.74, 47.78 19.13, 47.5 19.04, 46.97 18.95',
    '46.62 18.87, 46.18 18.94, 45.99 18.69, 45.85 18.86, 45.67 18.97, 45.53 19.08, 45.36 19.01',
    '45.23 19.39, 45.225 19.7, 45.237 19.82, 45.242 19.852, 45.257 19.868, 45.262 19.9, 45.23 19.98',
    '45.14 20.28, 44.95 20.3, 44.86 20.4, 44.831 20.438, 44.832 20.49, 44.845 20.56, 44.835 20.63',
    '44.78 20.68, 44.68 20.78, 44.67 20.93, 44.74 21, 44.81 21.33, 44.77 21.52, 44.66 21.64',
    '44.47 22.15, 44.71 22.4, 44.61 22.61, 44.29 22.59, 43.99 22.88, 43.83 23.24, 43.7 24.5',
    '43.65 25.35, 43.85 25.95, 44.1 27.2, 44.4 28.02, 45.27 27.97, 45.42 28.2, 45.2 29.66',
  ),
  river(
    'Sava|Sava',
    0.3,
    '45.9 15.6, 45.78 15.95, 45.47 16.38, 45.15 17.25, 45.14 18, 44.88 18.81, 44.97 19.61',
    '44.767 19.69, 44.67 20.2, 44.77 20.36, 44.797 20.43, 44.815 20.446, 44.831 20.438',
  ),
  river(
    'Tisa|Tisza',
    0.2,
    '48.1 21.4, 47.18 20.2, 46.71 20.14, 46.25 20.15, 45.93 20.09, 45.61 20.05, 45.37 20.2, 45.14 20.28',
  ),
  river(
    'Morava|Morava',
    0.15,
    '42.6 21.9, 43 22.01, 43.33 21.77, 43.67 21.41, 43.93 21.37, 44.33 21.1, 44.71 21.04',
  ),
  river(
    'Zapadna Morava|West Morava',
    0.09,
    '43.85 20.09, 43.9 20.36, 43.735 20.68, 43.62 21.1, 43.67 21.41',
  ),
  river('Drina|Drina', 0.15, '43.5 18.8, 43.97 19.57, 44.39 19.1, 44.89 19.36'),
];

/** The course is written as "latitude longitude, latitude longitude". */
function river(names: string, widthKm: number, ...course: string[]): River {
  const [sr, en] = names.split('|');
  const positions = course
    .join(', ')
    .split(', ')
    .map((position) => position.split(' ').map(Number) as Position);
  return { name: { sr, en }, widthKm, course: smooth(positions) };
}

/** Rounds the corners: a Catmull-Rom curve through the given positions. */
export function smooth(line: Position[]): Position[] {
  const curve = line.slice(0, -1).flatMap((from, index) => {
    const to = line[index + 1];
    const before = line[index - 1] ?? from;
    const after = line[index + 2] ?? to;
    return Array.from({ length: stepsBetween }, (_, step): Position => {
      const share = step / stepsBetween;
      const along = (axis: 0 | 1) => {
        const [a, b, c, d] = [before[axis], from[axis], to[axis], after[axis]];
        const bend =
          (2 * a - 5 * b + 4 * c - d) * share ** 2 + (3 * b - a - 3 * c + d) * share ** 3;
        return b + ((c - a) * share + bend) / 2;
      };
      return [along(0), along(1)];
    });
  });
  return [...curve, line[line.length - 1]];
}
