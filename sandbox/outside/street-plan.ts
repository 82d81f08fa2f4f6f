import { seededRandom, type Random } from '../server/random.ts';
import { smooth, type Position, type River } from './geography.ts';

/** Kilometres to the east and to the north of the city's centre. */
type Point = [east: number, north: number];
type Line = Point[];

/** A quarter with parallel streets. */
interface Quarter {
  centre: Point;
  /** Direction of its streets, in radians. */
  angle: number;
  /** Distance between two streets. */
  block: number;
}

export interface StreetPlan {
  /** Outline of the built-up area. */
  area: Position[];
  parks: Position[][];
  streets: Position[][];
  mainStreets: Position[][];
  shops: Position[];
}

const kmPerDegree = 111.2;
const sampleKm = 0.06;
/** Shops and parks keep this distance from the middle of a river, besides half its width. */
const bankKm = 0.25;

/**
 * Draws a city around its shops: main streets join them, and smaller ones fill the quarters between. The
 * same seed always gives the same city.
 */
export function planCity(
  [latitude, longitude]: Position,
  shopCount: number,
  seed: number,
  rivers: River[],
): StreetPlan {
  const random = seededRandom(seed);
  const kmPerLongitude = kmPerDegree * Math.cos((latitude * Math.PI) / 180);
  const toPosition = ([east, north]: Point): Position => [
    round(latitude + north / kmPerDegree),
    round(longitude + east / kmPerLongitude),
  ];
  const toPoint = (position: Position): Point => [
    (position[1] - longitude) * kmPerLongitude,
    (position[0] - latitude) * kmPerDegree,
  ];
  const radius = 1.5 + 0.3 * shopCount;
  const isWet = waterNear(rivers, toPoint, radius * 2);
  const dryPlace = (reach: number): Point => {
    for (;;) {
      const [angle, distance] = [random() * 2 * Math.PI, Math.sqrt(random()) * reach];
      const place: Point = [Math.cos(angle) * distance, Math.sin(angle) * distance];
      if (!isWet(place, bankKm)) return place;
    }
  };

  const outline = wobblyCircle(radius, random);
  const shops = Array.from({ length: shopCount }, () => dryPlace(radius * 0.7));
  const quarters = Array.from({ length: 4 + shopCount }, (): Quarter => {
    return { centre: dryPlace(radius), angle: random() * Math.PI, block: 0.13 + random() * 0.09 };
  });
  const parks = Array.from({ length: 3 + shopCount }, () => {
    const { angle } = quarters[Math.floor(random() * quarters.length)];
    return rectangle(dryPlace(radius * 0.8), angle, 0.12 + random() * 0.2, 0.1 + random() * 0.12);
  });
  const isBuiltUp = (point: Point) =>
    Math.hypot(...point) < outline(Math.atan2(point[1], point[0])) && !isWet(point, 0.05);
  const streets = quarters.flatMap((quarter) =>
    gridLines(quarter, radius * 1.3, (point) => {
      return nearest(quarters, point) === quarter && isBuiltUp(point);
    }),
  );
  const area = Array.from({ length: 48 }, (_, index): Point => {
    const angle = (index / 48) * 2 * Math.PI;
    return [Math.cos(angle) * outline(angle), Math.sin(angle) * outline(angle)];
  });
  return {
    area: area.map(toPosition),
    parks: parks.map((park) => park.map(toPosition)),
    streets: streets.map((street) => street.map(toPosition)),
    mainStreets: joinShops(shops, random, isWet).map((street) => smooth(street.map(toPosition))),
    shops: shops.map(toPosition),
  };
}

/** Near enough for distances within a country. */
export function kmBetween([latitude, longitude]: Position, other: Position): number {
  const shrink = Math.cos((latitude * Math.PI) / 180);
  return kmPerDegree * Math.hypot(other[0] - latitude, (other[1] - longitude) * shrink);
}

/** A curved road between two cities. */
export function roadBetween(from: Position, to: Position, seed: number): Position[] {
  const random = seededRandom(seed);
  const [north, east] = [to[0] - from[0], to[1] - from[1]];
  const bends = [0.25, 0.5, 0.75].map((share): Position => {
    const aside = (random() - 0.5) * 0.12;
    return [from[0] + north * share + east * aside, from[1] + east * share - north * aside];
  });
  return smooth([from, ...bends, to]);
}

/** About ten centimetres; more digits only make the answer longer. */
const round = (degrees: number): number => Math.round(degrees * 1e6) / 1e6;

const distance = ([x, y]: Point, [otherX, otherY]: Point): number =>
  Math.hypot(x - otherX, y - otherY);

const nearest = (quarters: Quarter[], point: Point): Quarter =>
  quarters.reduce((best, quarter) =>
    distance(quarter.centre, point) < distance(best.centre, point) ? quarter : best,
  );

function wobblyCircle(radius: number, random: Random): (angle: number) => number {
  const waves = [2, 3, 5].map((count) => ({ count, shift: random() * 7, height: random() * 0.12 }));
  return (angle) =>
    waves.reduce(
      (length, { count, shift, height }) =>
        length + radius * height * Math.sin(count * angle + shift),
      radius,
    );
}

/** Tells whether a point lies in a river, or nearer to it than the margin. */
function waterNear(rivers: River[], toPoint: (position: Position) => Point, reach: number) {
  const banks = rivers.flatMap(({ course, widthKm }) => {
    const line = course.map(toPoint);
    return line.slice(1).flatMap((to, index) => {
      const from = line[index];
      const isNear = distanceToStretch([0, 0], from, to) < reach;
      return isNear ? [{ from, to, half: widthKm / 2 }] : [];
    });
  });
  return (point: Point, margin: number) =>
    banks.some(({ from, to, half }) => distanceToStretch(point, from, to) < half + margin);
}

function distanceToStretch(point: Point, from: Point, to: Point): number {
  const [x, y] = [to[0] - from[0], to[1] - from[1]];
  const along = ((point[0] - from[0]) * x + (point[1] - from[1]) * y) / (x * x + y * y || 1);
  const share = Math.min(1, Math.max(0, along));
  return distance(point, [from[0] + share * x, from[1] + share * y]);
}

function rectangle(centre: Point, angle: number, length: number, width: number): Line {
  const corners: Point[] = [
    [-length, -width],
    [length, -width],
    [length, width],
    [-length, width],
  ];
  return corners.map((corner) => turned(corner, angle, centre));
}

const turned = ([x, y]: Point, angle: number, [east, north]: Point): Point => [
  east + x * Math.cos(angle) - y * Math.sin(angle),
  north + x * Math.sin(angle) + y * Math.cos(angle),
];

/** The parts of a quarter's streets for which `belongs` is true. */
function gridLines(
  { centre, angle, block }: Quarter,
  reach: number,
  belongs: (p: Point) => boolean,
) {
  const lines: Line[] = [];
  for (const direction of [angle, angle + Math.PI / 2]) {
    // Blocks are longer than wide.
    const gap = direction === angle ? block : block * 1.7;
    for (let aside = -reach; aside <= reach; aside += gap) {
      let start: Point | undefined;
      let end: Point | undefined;
      for (let along = -reach; along <= reach; along += sampleKm) {
        const point = turned([along, aside], direction, centre);
        if (belongs(point)) {
          start ??= point;
          end = point;
        } else {
          if (start && end && start !== end) lines.push([start, end]);
          start = end = undefined;
        }
      }
    }
  }
  return lines;
}

/** Joins every shop to the nearest one that has a street already. The first street begins in the centre. */
function joinShops(
  shops: Point[],
  random: Random,
  isWet: (point: Point, margin: number) => boolean,
): Line[] {
  const joined: Point[] = [[0, 0]];
  const waiting = [...shops];
  const streets: Line[] = [];
  while (waiting.length > 0) {
    const pairs = waiting.flatMap((to) => joined.map((from) => ({ from, to })));
    const { from, to } = pairs.reduce((best, pair) =>
      distance(pair.from, pair.to) < distance(best.from, best.to) ? pair : best,
    );
    const [x, y] = [to[0] - from[0], to[1] - from[1]];
    const aside = (random() - 0.5) * 0.3;
    const middle: Point = [from[0] + x / 2 - y * aside, from[1] + y / 2 + x * aside];
    // The street goes on behind the shop, which stands beside it and not at its end.
    const end: Point = [to[0] + x * 0.4 + y * aside, to[1] + y * 0.4 - x * aside];
    streets.push(isWet(end, bankKm) ? [from, middle, to] : [from, middle, to, end]);
    joined.push(to);
    waiting.splice(waiting.indexOf(to), 1);
  }
  return streets;
}
