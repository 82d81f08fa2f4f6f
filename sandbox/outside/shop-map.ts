import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { join } from 'node:path';
import {
  streetOf,
  type BettingShopLocation,
} from '../../app/platform/account/betting-shop-location.ts';
import type { BettingShops } from '../content/betting-shops.ts';
import { Content, Refusal } from '../server/api.ts';
import { inLanguage } from '../server/localised.ts';
import type { Operator } from '../operator.ts';
import {
  cityNames,
  cityPositions,
  countryRoads,
  motorways,
  rivers,
  type Position,
} from './geography.ts';
import { kmBetween, planCity, roadBetween, type StreetPlan } from './street-plan.ts';

const dayInSeconds = 86_400;
const countrySuffix = ',Srbija';

/** What the page of the map loads, by file name. */
const files: Record<string, [type: string, module: string]> = {
  'leaflet.js': ['text/javascript', 'leaflet/dist/leaflet.js'],
  'leaflet.css': ['text/css', 'leaflet/dist/leaflet.css'],
  'topojson.js': ['text/javascript', 'topojson-client/dist/topojson-client.min.js'],
  'countries.json': ['application/json', 'world-atlas/countries-50m.json'],
};

/** What else stands in a city. */
const otherPlaces = [
  'Apoteka Lipa',
  'Kafić Dva jablana',
  'Menjačnica Dukat',
  'Pekara Zlatno zrno',
  'Pošta',
  'Teretana Snaga',
];
/** A player farther away from all of our cities finds one around himself. */
const cityReachKm = 12;

/**
 * The services of the map provider: positions of addresses, a page with all betting shops, and what his
 * script (maps.js) draws and finds around a position.
 */
export function shopMapDomain({ outside, shops }: Operator): void {
  const cities = new CityPlans(shops);
  const page = readFileSync(join(import.meta.dirname, 'shop-map.html'), 'utf8');
  const { resolve } = createRequire(import.meta.url);

  outside.open('scripts', '/geocoding', '/map/city.json', '/map/around.json', '/map/:file');
  outside.open('frames', '/map');
  outside.get('/geocoding', ({ query }) => {
    const place = (query.get('address') ?? '').replace(countrySuffix, '');
    const position = cities.find(place);
    if (!position) return { status: 'ZERO_RESULTS', results: [] };
    const [lat, lng] = position;
    return { status: 'OK', results: [{ geometry: { location: { lat, lng } } }] };
  });
  outside.get('/map', () => new Content('text/html; charset=utf-8', page));
  outside.get('/map/places.json', ({ query }) => cities.drawing(query.get('language') ?? 'sr'));
  outside.get('/map/city.json', ({ query }) => cities.drawingAround(readPosition(query)));
  outside.get('/map/around.json', ({ query }) => cities.placesAround(readPosition(query)));
  outside.get('/map/:file', ({ params: { file } }) => {
    if (!Object.hasOwn(files, file)) throw new Refusal(404, 'Not found');
    const [type, module] = files[file];
    return new Content(type, readFileSync(resolve(module)), dayInSeconds);
  });
}

function readPosition(query: URLSearchParams): Position {
  const [latitude, longitude] = (query.get('ll') ?? '').split(',').map(Number);
  if (!(Math.abs(latitude) < 85 && Math.abs(longitude) <= 180)) throw new Refusal(400, 'Where?');
  return [latitude, longitude];
}

class City {
  readonly name: string;
  readonly position: Position;
  readonly shops: BettingShopLocation[];
  private drawn: StreetPlan | undefined;

  constructor(name: string, position: Position, shops: BettingShopLocation[]) {
    this.name = name;
    this.position = position;
    this.shops = shops;
  }

  /** Drawn when it is first needed: that takes a while. */
  get plan(): StreetPlan {
    const [latitude, longitude] = this.position;
    const seed = Math.round(latitude * 1000 + longitude * 10);
    return (this.drawn ??= planCity(this.position, this.shops.length, seed, rivers));
  }
}

interface FoundPlace {
  name: string;
  vicinity: string;
  position: Position;
  /** Metres from where the player is. */
  distance: number;
}

/** The street plans of all cities with shops. */
class CityPlans {
  private readonly shops: BettingShops;
  private known: City[] = [];
  private knownFor: BettingShopLocation[] | undefined;
  /** Around a player who is in none of them. */
  private faraway: City | undefined;

  constructor(shops: BettingShops) {
    this.shops = shops;
  }

  /** A shop's street and city, or a city alone. */
  find(place: string): Position | undefined {
    for (const city of this.cities()) {
      const index = city.shops.findIndex((shop) => `${streetOf(shop)}, ${city.name}` === place);
      if (index >= 0) return city.plan.shops[index];
    }
    return cityPositions[place];
  }

  drawing(language: string) {
    const roads = (pairs: [string, string][]) =>
      pairs.map(([from, to], index) =>
        roadBetween(cityPositions[from], cityPositions[to], from.length * 100 + index),
      );
    return {
      rivers: rivers.map(({ name, ...river }) => ({ name: inLanguage(name, language), ...river })),
      motorways: roads(motorways),
      roads: roads(countryRoads),
      cities: this.cities().map(({ name, position, plan, shops }) => ({
        ...plan,
        name: inLanguage(cityNames[name] ?? { en: name }, language),
        position,
        shops: shops.map((shop, index) => ({
          position: plan.shops[index],
          street: streetOf(shop),
          hours: shop.businessHours ?? '',
        })),
      })),
    };
  }

  /** The same for one city. */
  drawingAround(place: Position) {
    const { name, position, plan, shops } = this.cityAround(place);
    const shown = rivers.map((river) => ({ ...river, name: river.name['sr'] }));
    return {
      rivers: shown,
      motorways: [],
      roads: [],
      cities: [{ ...plan, name, position, shops }],
    };
  }

  /** Betting shops and other places, the nearest first. */
  placesAround(place: Position): FoundPlace[] {
    const { plan, shops } = this.cityAround(place);
    const corners = plan.streets.map(([start]) => start);
    const all = [
      ...shops.map((shop, index) => {
        const street = streetOf(shop);
        const name = `Kladionica ${street.replace(/ \d+\w*$/, '')}`;
        return { name, vicinity: street, position: plan.shops[index] };
      }),
      ...otherPlaces.map((name, index) => {
        const position = corners[Math.floor(((index + 0.5) / otherPlaces.length) * corners.length)];
        return { name, vicinity: `Ulica ${index + 1}`, position };
      }),
    ];
    return all
      .map((found) => ({ ...found, distance: Math.round(kmBetween(place, found.position) * 1000) }))
      .toSorted((one, other) => one.distance - other.distance);
  }

  private cityAround(place: Position): City {
    const [nearest] = this.cities().toSorted(
      (one, other) => kmBetween(place, one.position) - kmBetween(place, other.position),
    );
    if (kmBetween(place, nearest.position) < cityReachKm) return nearest;
    // It stays the same city after a few steps.
    const position = place.map((degrees) => Math.round(degrees * 50) / 50) as Position;
    if (String(this.faraway?.position) !== String(position)) {
      this.faraway = new City('', position, this.cities()[0].shops);
    }
    return this.faraway!;
  }

  private cities(): City[] {
    const list = this.shops.list();
    if (this.knownFor === list) return this.known;
    this.knownFor = list;
    this.known = Object.entries(cityPositions).map(([name, position]) => {
      const shops = list.filter(({ cityName }) => cityName === name);
      return new City(name, position, shops);
    });
    return this.known;
  }
}
