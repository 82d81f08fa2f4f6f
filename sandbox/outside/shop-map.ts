import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { join } from 'node:path';
import { streetOf } from '../../app/platform/account/betting-shop-location.ts';
import type { BettingShops } from '../content/betting-shops.ts';
import { Content, Refusal } from '../server/api.ts';
import { inLanguage } from '../server/localised.ts';
import type { Operator } from '../operator.ts';
import { cityNames, cityPositions, kmBetween, placeInCity, type Position } from './geography.ts';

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
 * script (maps.js) finds around a position.
 */
export function shopMapDomain({ outside, shops }: Operator): void {
  const cities = new Cities(shops);
  const page = readFileSync(join(import.meta.dirname, 'shop-map.html'), 'utf8');
  const { resolve } = createRequire(import.meta.url);

  outside.open('scripts', '/geocoding', '/map/places.json', '/map/around.json', '/map/:file');
  outside.open('frames', '/map');
  outside.get('/geocoding', ({ query }) => {
    const place = (query.get('address') ?? '').replace(countrySuffix, '');
    const position = cities.find(place);
    if (!position) return { status: 'ZERO_RESULTS', results: [] };
    const [lat, lng] = position;
    return { status: 'OK', results: [{ geometry: { location: { lat, lng } } }] };
  });
  outside.get('/map', () => new Content('text/html; charset=utf-8', page));
  outside.get('/map/places.json', ({ query }) => cities.all(query.get('language') ?? 'sr'));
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

interface City {
  name: string;
  position: Position;
  shops: { position: Position; street: string; hours: string }[];
}

interface FoundPlace {
  name: string;
  vicinity: string;
  position: Position;
  /** Metres from where the player is. */
  distance: number;
}

/** All cities of the map, with their shops. */
class Cities {
  private readonly shops: BettingShops;

  constructor(shops: BettingShops) {
    this.shops = shops;
  }

  /** A shop's street and city, or a city alone. */
  find(place: string): Position | undefined {
    for (const { name, shops } of this.list()) {
      const shop = shops.find(({ street }) => `${street}, ${name}` === place);
      if (shop) return shop.position;
    }
    return Object.hasOwn(cityPositions, place) ? cityPositions[place] : undefined;
  }

  all(language: string): City[] {
    return this.list().map(({ name, ...city }) => ({
      ...city,
      name: inLanguage(cityNames[name] ?? { en: name }, language),
    }));
  }

  /** Betting shops and other places, the nearest first. */
  placesAround(place: Position): FoundPlace[] {
    const { position: centre, shops } = this.cityAround(place);
    const all = [
      ...shops.map(({ street, position }) => {
        const name = `Kladionica ${street.replace(/ \d+\w*$/, '')}`;
        return { name, vicinity: street, position };
      }),
      ...otherPlaces.map((name, index) => {
        const position = placeInCity(centre, shops.length + index);
        return { name, vicinity: `Ulica ${index + 1}`, position };
      }),
    ];
    return all
      .map((found) => ({ ...found, distance: Math.round(kmBetween(place, found.position) * 1000) }))
      .toSorted((one, other) => one.distance - other.distance);
  }

  private cityAround(place: Position): City {
    const cities = this.list();
    const [nearest] = cities.toSorted(
      (one, other) => kmBetween(place, one.position) - kmBetween(place, other.position),
    );
    if (kmBetween(place, nearest.position) < cityReachKm) return nearest;
    // It stays the same city after a few steps.
    const position = place.map((degrees) => Math.round(degrees * 50) / 50) as Position;
    const shops = cities[0].shops.map((shop, index) => ({
      ...shop,
      position: placeInCity(position, index),
    }));
    return { name: '', position, shops };
  }

  private list(): City[] {
    const all = this.shops.list();
    return Object.entries(cityPositions).map(([name, position]) => {
      const shops = all.filter(({ cityName }) => cityName === name);
      return {
        name,
        position,
        shops: shops.map((shop, index) => ({
          position: placeInCity(position, index),
          street: streetOf(shop),
          hours: shop.businessHours ?? '',
        })),
      };
    });
  }
}
